export type DeviceColourScheme = "dark" | "light";

/** Whether the device itself is set to dark or light. */
export interface ColourSchemeFacility {
  get(): DeviceColourScheme;
  /** Tells of every change; the returned function ends that. */
  subscribe(listener: (scheme: DeviceColourScheme) => void): () => void;
}
