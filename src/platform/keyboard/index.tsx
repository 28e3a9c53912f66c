import {
  KeyboardAvoidingView,
  KeyboardAwareScrollView,
  KeyboardProvider,
} from "react-native-keyboard-controller";

import type { KeyboardFacility } from "./types";

export const keyboard: KeyboardFacility = {
  Provider: KeyboardProvider,
  ScrollView: KeyboardAwareScrollView,
  AvoidingView: (props) => <KeyboardAvoidingView {...props} behavior="padding" automaticOffset />,
};
