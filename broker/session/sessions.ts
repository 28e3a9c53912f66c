export type LoginConfig =
  | "COMPANY"
  | "METATRADER4_LIVE"
  | "METATRADER4_DEMO"
  | "METATRADER5_LIVE"
  | "METATRADER5_DEMO";

export type LoginSource = "ANDROID_APP" | "IOS_APP" | "WEB" | "MOBILE_WEB" | "DESKTOP_APP";

export interface Session {
  /** In no log. */
  token: string;
  userId: number;
  /** The one trading account that the token works on. */
  account: number | null;
  loginConfig: LoginConfig;
  /** Signed in with the investor password: orders are refused. */
  readOnly: boolean;
  loginSource: LoginSource;
  deviceId: string;
  ipAddress: string;
  browserType?: string;
  /** Unique among all sessions: it names the session in the device list. */
  loginTime: number;
  /** Last request or heart-beat. */
  lastActivity: number;
}
