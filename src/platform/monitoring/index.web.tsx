import type { Monitoring, MonitoringProviderProps } from "./types";

export type * from "./types";

/** A browser has no monitoring kit. */
export const MonitoringProvider = ({ children }: MonitoringProviderProps) => children;

export const monitoring: Monitoring = {
  trackScreens: () => () => {},
  tapped() {},
  setUser() {},
  clearUser() {},
};
