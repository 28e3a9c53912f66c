export type DeviceColorScheme = "dark" | "light";

/** Whether the device itself is set to dark or light. */
export interface ColorSchemeFacility {
  get(): DeviceColorScheme;
  /** Tells of every change; the returned function ends that. */
  subscribe(listener: (scheme: DeviceColorScheme) => void): () => void;
}
