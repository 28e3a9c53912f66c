export type * from "./types";

export { default as AntDesign } from "@expo/vector-icons/AntDesign";
export { default as Feather } from "@expo/vector-icons/Feather";
export { default as FontAwesome } from "@expo/vector-icons/FontAwesome";
export { default as Ionicons } from "@expo/vector-icons/Ionicons";
export { default as MaterialIcons } from "@expo/vector-icons/MaterialIcons";
