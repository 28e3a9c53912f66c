import { createElement, useImperativeHandle, useState } from "react";
import type { Ref } from "react";
import type { WebViewProps } from "react-native-webview";

interface Props extends WebViewProps {
  ref?: Ref<{ injectJavaScript(script: string): void }>;
}

/** Loads no page: a story plays the page's part. It keeps the messages that the app has posted. */
export function WebView({ ref, ...props }: Props) {
  const [received] = useState<unknown[]>([]);

  useImperativeHandle(ref, () => ({
    injectJavaScript(script) {
      const [, message] = /^window\.postMessage\((.*), "[^"]*"\);$/m.exec(script) ?? [];
      if (message) received.push(JSON.parse(message));
    },
  }));

  return createElement("WebView", { ...props, received });
}
