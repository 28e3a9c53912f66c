import { ScrollView, View } from "react-native";

import type { KeyboardFacility } from "./types";

/** A browser keeps the focused field in sight by itself. */
export const keyboard: KeyboardFacility = {
  Provider: ({ children }) => children,
  ScrollView,
  AvoidingView: View,
};
