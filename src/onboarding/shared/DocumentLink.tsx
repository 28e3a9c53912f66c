import type { StyleProp, TextStyle } from "react-native";

import { openInAppBrowser } from "../../core/links";
import { AndroidText } from "../../ui/text/AndroidText";

interface DocumentLinkProps {
  /** Without one, nothing opens. */
  url: string | undefined;
  style: StyleProp<TextStyle>;
  testID?: string;
  children: string;
}

/** Words within a sentence that open a page in the in-app browser. */
export function DocumentLink({ url, ...text }: DocumentLinkProps) {
  return <AndroidText {...text} role="link" onPress={() => openInAppBrowser(url)} />;
}
