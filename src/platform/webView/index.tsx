import { useImperativeHandle, useRef } from "react";
import { Platform, StyleSheet, View } from "react-native";
import { WebView as NativeWebView } from "react-native-webview";

import { buildSettings } from "../buildSettings";
import type { WebViewProps } from "./types";

export type * from "./types";

/** The page's own faults go to its console: a red screen over a chart helps no trader. */
const quietErrors = `window.onerror = (message, source, line, column) => {
  console.log("Message: " + message + " - Source: " + source + " Line: " + line + ":" + column);
  return true;
};`;

const setCookies = (cookies: Readonly<Record<string, string>>) =>
  Object.entries(cookies)
    .map(([name, value]) => `document.cookie = ${JSON.stringify(`${name}=${value}; path=/`)};`)
    .join("\n");

const headerOf = (cookies: Readonly<Record<string, string>>) =>
  Object.entries(cookies)
    .map(([name, value]) => `${name}=${value}`)
    .join("; ");

function originOf(address: string) {
  try {
    return new URL(address).origin;
  } catch {
    return undefined; // "about:blank" and the like
  }
}

/** Charts and payments come over an encrypted line; a local broker's own address is the exception. */
const isAllowed = (address: string) =>
  /^(https:|blob:|about:blank$)/.test(address) ||
  (originOf(address) ?? "none") === originOf(buildSettings.DOMAIN ?? "");

/** The library hands what its own list refuses to other apps, so `isAllowed` alone decides. */
const EVERY_ORIGIN = ["*"];

export function WebView(props: WebViewProps) {
  const { ref, address, label, cookies = {}, mayOpen, onLoad, onLoadEnd, onMessage } = props;
  const { isPlayer = false, onProcessGone, style } = props;
  const { cookieHeader = headerOf(cookies) } = props;
  const origin = originOf(address);
  const view = useRef<NativeWebView<object>>(null);
  /** The origin of the page on show. A page may speak before it has loaded, and is answered then. */
  const shown = useRef<string>(undefined);
  const see = ({ url }: { url: string }) => {
    shown.current = originOf(url);
  };

  useImperativeHandle(
    ref,
    () => ({
      post(message) {
        if (!origin || shown.current !== origin) return;
        // Another page may have taken over since, or have ours in a frame, which has then spoken. It
        // would get the message from a `postMessage` of its own; its `location` it can't replace.
        const ours = JSON.stringify(origin);
        const call = `window.postMessage(${JSON.stringify(message)}, ${ours});`;
        view.current?.injectJavaScript(`if (location.origin === ${ours})\n${call}\ntrue;`);
      },
    }),
    [origin],
  );

  return (
    <NativeWebView<object>
      ref={view}
      accessibilityLabel={label}
      source={{
        uri: address,
        headers: {
          ...(cookieHeader && { Cookie: cookieHeader }),
          ...(isPlayer && { Referer: buildSettings.DOMAIN ?? "" }),
        },
      }}
      originWhitelist={EVERY_ORIGIN}
      injectedJavaScriptBeforeContentLoaded={`try {\n${setCookies(cookies)}\n${quietErrors}\n} catch {}\ntrue;`}
      // Android would empty the one store of cookies that all web views and requests share.
      incognito={(props.incognito ?? false) && Platform.OS === "ios"}
      cacheEnabled={false}
      cacheMode="LOAD_NO_CACHE"
      androidLayerType="hardware"
      scalesPageToFit={false}
      thirdPartyCookiesEnabled
      allowsInlineMediaPlayback={isPlayer}
      allowsFullscreenVideo={isPlayer}
      webviewDebuggingEnabled={false}
      onShouldStartLoadWithRequest={({ url }) => isAllowed(url) && (mayOpen?.(url) ?? true)}
      onLoadStart={({ nativeEvent }) => {
        see(nativeEvent);
        props.onLoadStart?.();
      }}
      onLoad={({ nativeEvent }) => {
        see(nativeEvent);
        onLoad?.(nativeEvent.url);
      }}
      onLoadEnd={() => onLoadEnd?.()}
      onMessage={({ nativeEvent }) => {
        if (!origin || originOf(nativeEvent.url) !== origin) return;
        see(nativeEvent);
        onMessage?.(nativeEvent.data);
      }}
      onContentProcessDidTerminate={onProcessGone}
      onRenderProcessGone={onProcessGone}
      // In place of an English text; and Android's own page about the fault lies beneath.
      renderError={() => <View style={[StyleSheet.absoluteFill, style]} />}
      style={style}
    />
  );
}
