import { useNavigation } from "@react-navigation/native";
import { useEffect } from "react";

import { editOrderService } from "./editOrder";

/** The system's ways back: Android's button, and a swipe on iOS. */
const WAYS_BACK = ["GO_BACK", "POP"];

/**
 * Whoever backs out of the calling screen has cancelled, as long as the change hasn't left. A tapped
 * push that takes the screen away hasn't: then a confirmed change goes on.
 */
export function useBackStopsChange() {
  const navigation = useNavigation();
  useEffect(
    () =>
      navigation.addListener("beforeRemove", ({ data }) => {
        if (WAYS_BACK.includes(data.action.type)) editOrderService.takeBack();
      }),
    [navigation],
  );
}
