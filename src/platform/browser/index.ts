import { WebBrowserPresentationStyle, openBrowserAsync } from "expo-web-browser";
import { Linking } from "react-native";
import type { Browser } from "./types";

export type * from "./types";

const openElsewhere = (address: string) => {
  Linking.openURL(address).catch((error: unknown) => console.warn("Nothing opened:", error));
};

const openPage = (address: string) => {
  openBrowserAsync(address, {
    toolbarColor: "#00000000",
    secondaryToolbarColor: "#FFFFFF",
    controlsColor: "#FFFFFF",
    enableBarCollapsing: true,
    enableDefaultShareMenuItem: false,
    showInRecents: true,
    showTitle: false,
    dismissButtonStyle: "close",
    presentationStyle: WebBrowserPresentationStyle.PAGE_SHEET,
    readerMode: false,
  }).catch(() => openElsewhere(address));
};

export const browser: Browser = {
  openPage,
  openPageWhenKnown(address) {
    address.then(
      (known) => {
        if (known) openPage(known);
      },
      () => {},
    );
  },
  openElsewhere,
};
