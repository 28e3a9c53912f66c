import type { AppConfig } from "./types";

/** The bundler writes the configuration in place of the variable. */
export const appConfig: AppConfig = JSON.parse(process.env.APP_MANIFEST ?? "{}");
