import type { Ref } from "react";
import type { StyleProp, ViewStyle } from "react-native";

export interface WebViewHandle {
  /** The page receives the record as the data of a window message. Only a page of the address's origin gets it. */
  post(message: object): void;
}

export interface WebViewProps {
  ref?: Ref<WebViewHandle>;
  address: string;
  /** What the page shows, for those who can't see it. */
  label: string;
  /** Cookies that come with the page load and that the page can read. */
  cookies?: Readonly<Record<string, string>>;
  /** The page load's "Cookie" header, where that isn't `cookies`. Browsers let no app set one. */
  cookieHeader?: string;
  /** Leaves nothing of the page on the device; on Android, its cookies stay. */
  incognito?: boolean;
  /** The page plays videos, for sites that its host can tell by their address. */
  isPlayer?: boolean;
  /** Refuses links that lead away from the page. */
  mayOpen?: (address: string) => boolean;
  onLoadStart?: () => void;
  /** A page has loaded; its address may be another than the one given. */
  onLoad?: (address: string) => void;
  /** Loading has ended, well or not. */
  onLoadEnd?: () => void;
  /** A text that a page of the address's origin posted. Those of other pages are dropped. */
  onMessage?: (text: string) => void;
  /** The system has ended the page's process, and this web view will show no page again. */
  onProcessGone?: () => void;
  style?: StyleProp<ViewStyle>;
}
