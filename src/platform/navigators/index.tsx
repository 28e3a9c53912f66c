import { createBottomTabNavigator } from "@react-navigation/bottom-tabs";
import { createNativeStackNavigator } from "@react-navigation/native-stack";

import type { CreateStack, CreateTabs } from "./types";

export const createStack: CreateStack = createNativeStackNavigator;
export const createTabs: CreateTabs = createBottomTabNavigator;
