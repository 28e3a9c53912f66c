import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";

import { getLanguage } from "../../core/language/language";
import { useTranslation } from "../../core/language/translation";
import { WebView } from "../../platform/webView";
import type { WebViewProps } from "../../platform/webView";
import { Loader } from "../../ui/loading/Loader";
import { createStyles } from "../../ui/styles";

/** A web view is white until its page has painted. */
const FIRST_PAINT_MS = 50;

/** The frame around every chart page, the statistics' too. It fills its parent. */
export function ChartWebView({ style, cookies, onLoadEnd, ...props }: WebViewProps) {
  const styles = useStyles();
  useTranslation(); // the cookie follows the language
  const [hasLoaded, setHasLoaded] = useState(false);
  const [isShown, setShown] = useState(false);

  useEffect(() => {
    if (!hasLoaded) return undefined;
    const timer = setTimeout(() => setShown(true), FIRST_PAINT_MS);
    return () => clearTimeout(timer);
  }, [hasLoaded]);

  return (
    <View style={styles.frame}>
      {!isShown && (
        <View style={StyleSheet.absoluteFill}>
          <Loader size={22} colorIndex={1} />
        </View>
      )}
      <View style={[styles.frame, !isShown && styles.hidden]}>
        <WebView
          {...props}
          cookies={{ lang: getLanguage(), ...cookies }}
          onLoadEnd={() => {
            setHasLoaded(true);
            onLoadEnd?.();
          }}
          style={[style, styles.page]}
        />
      </View>
    </View>
  );
}

const useStyles = createStyles(({ colors }) => ({
  frame: { flex: 1, backgroundColor: colors.background[0] },
  hidden: { opacity: 0 },
  // A fully opaque web view crashes some Android phones while its screen slides.
  page: { flex: 1, height: "100%", opacity: 0.99, backgroundColor: colors.background[0] },
}));
