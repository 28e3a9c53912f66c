import Constants from "expo-constants";

import type { AppConfig } from "./types";

export const appConfig: AppConfig = Constants.expoConfig ?? {};
