import { useImperativeHandle, useRef } from "react";
import { WebView as NativeWebView } from "react-native-webview";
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

const cookieHeader = (cookies: Readonly<Record<string, string>>) =>
  Object.entries(cookies)
    .map(([name, value]) => `${name}=${value}`)
    .join("; ");

const originOf = (address: string) => URL.parse(address)?.origin;

export function WebView(props: WebViewProps) {
  const { ref, address, label, cookies = {}, mayOpen, onLoad, onLoadEnd, onMessage } = props;
  const view = useRef<NativeWebView<object>>(null);
  const shown = useRef<string>(undefined);

  useImperativeHandle(ref, () => ({
    post(message) {
      if (shown.current !== originOf(address)) return;
      view.current?.injectJavaScript(`window.postMessage(${JSON.stringify(message)});\ntrue;`);
    },
  }));

  return (
    <NativeWebView<object>
      ref={view}
      accessibilityLabel={label}
      source={{
        uri: address,
        ...(Object.keys(cookies).length > 0 && { headers: { Cookie: cookieHeader(cookies) } }),
      }}
      originWhitelist={["https://*", "blob:*"]}
      injectedJavaScriptBeforeContentLoaded={`try {\n${setCookies(cookies)}\n${quietErrors}\n} catch {}\ntrue;`}
      incognito={props.incognito ?? false}
      cacheEnabled={false}
      cacheMode="LOAD_NO_CACHE"
      androidLayerType="hardware"
      scalesPageToFit={false}
      thirdPartyCookiesEnabled
      webviewDebuggingEnabled={false}
      onShouldStartLoadWithRequest={(request) => mayOpen?.(request.url) ?? true}
      onLoad={({ nativeEvent }) => {
        shown.current = originOf(nativeEvent.url);
        onLoad?.(nativeEvent.url);
      }}
      onLoadEnd={() => onLoadEnd?.()}
      onMessage={({ nativeEvent }) => onMessage?.(nativeEvent.data)}
      style={props.style}
    />
  );
}
