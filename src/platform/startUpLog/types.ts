export type StartUpArea = "Company Profile" | "Geolocation" | "Account" | "App Version" | "Splash";

/** How the steps of a start went, for whoever looks into one that failed. */
export type StartUpLog = (area: StartUpArea, outcome: "success" | "error", error?: unknown) => void;
