import { createElement, useEffect, useImperativeHandle, useState } from "react";
import type { Ref } from "react";
import { Text } from "react-native";
import type { WebViewProps } from "react-native-webview";

import { cookieStore } from "./cookies";

interface Props extends WebViewProps {
  ref?: Ref<{ injectJavaScript(script: string): void }>;
}

/**
 * Loads no page: a story plays the page's part. It keeps the messages that the app has posted. From
 * `RNCWebViewManagerImpl.kt`, `RNCWebViewClient.java`, `RNCWebViewImpl.m` and `WebViewShared.tsx`.
 */
export function WebView({ ref, ...props }: Props) {
  const [received] = useState<unknown[]>([]);
  const [hasProcess, setHasProcess] = useState(true);
  const [hasFailed, setHasFailed] = useState(false);

  useImperativeHandle(ref, () => ({
    injectJavaScript(script) {
      const [, message] = /^window\.postMessage\((.*), "[^"]*"\);$/m.exec(script) ?? [];
      if (message && hasProcess) received.push(JSON.parse(message));
    },
  }));

  useEffect(() => {
    if (process.env.EXPO_OS === "android" && props.incognito) cookieStore.clear();
  }, [props.incognito]);

  const onRenderProcessGone: WebViewProps["onRenderProcessGone"] = (event) => {
    setHasProcess(false);
    props.onRenderProcessGone?.(event);
  };
  const onContentProcessDidTerminate: WebViewProps["onContentProcessDidTerminate"] = (event) => {
    setHasProcess(false);
    props.onContentProcessDidTerminate?.(event);
  };
  const onError: WebViewProps["onError"] = (event) => {
    setHasFailed(true);
    props.onError?.(event);
    props.onLoadEnd?.(event);
  };
  const events = { onRenderProcessGone, onContentProcessDidTerminate, onError };

  return (
    <>
      {createElement("WebView", { ...props, ...events, received })}
      {hasFailed && (props.renderError?.(undefined, 0, "") ?? <Text>Error loading page</Text>)}
    </>
  );
}
