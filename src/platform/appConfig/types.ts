import type { BuildSettings, NativeKit } from "../buildSettings/types";

/** What app.config.ts has said when the app was built. */
export interface AppConfig {
  version?: string;
  extra?: {
    settings?: BuildSettings;
    kits?: NativeKit[];
    buildNumber?: number;
    /** SVGs */
    launchImage?: Record<"light" | "dark", string>;
  };
}
