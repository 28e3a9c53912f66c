import type { createBottomTabNavigator } from "@react-navigation/bottom-tabs";
import type { createNativeStackNavigator } from "@react-navigation/native-stack";

/** Screens over screens, without a header of its own. */
export type CreateStack = typeof createNativeStackNavigator;

/** Screens side by side. Each is made at its first visit and keeps its state from then on. */
export type CreateTabs = typeof createBottomTabNavigator;
