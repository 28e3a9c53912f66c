import { useEffect, useState } from "react";
import { AccessibilityInfo } from "react-native";

import type { UseIsScreenReaderOn } from "./types";

export const useIsScreenReaderOn: UseIsScreenReaderOn = () => {
  const [isOn, setIsOn] = useState(false);
  useEffect(() => {
    const subscription = AccessibilityInfo.addEventListener("screenReaderChanged", setIsOn);
    AccessibilityInfo.isScreenReaderEnabled().then(setIsOn, () => {});
    return () => subscription.remove();
  }, []);
  return isOn;
};
