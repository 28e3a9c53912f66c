import {
  KeyboardAvoidingView,
  KeyboardAwareScrollView,
  KeyboardProvider,
} from "react-native-keyboard-controller";

import type { KeyboardFacility } from "./types";

/** Points by which a keyboard would have to be higher, to be avoided. */
const OUT_OF_REACH = -10_000;

export const keyboard: KeyboardFacility = {
  Provider: KeyboardProvider,
  ScrollView: KeyboardAwareScrollView,
  // Its own `enabled` would leave the padding of that moment where it is.
  AvoidingView: ({ enabled = true, ...props }) => (
    <KeyboardAvoidingView
      {...props}
      behavior="padding"
      automaticOffset
      keyboardVerticalOffset={enabled ? 0 : OUT_OF_REACH}
    />
  ),
};
