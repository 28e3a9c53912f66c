import { Platform } from "react-native";

import type { CenteredFieldProps, KeepFieldFocusProps, OnEndOfEditing } from "./types";

export type { EndOfEditing } from "./types";

export const onEndOfEditing: OnEndOfEditing = (handler) => ({ onEndEditing: handler });

/** On Android a centred single-line field swallows the drags of the list around it. */
export const centeredFieldProps: CenteredFieldProps =
  Platform.OS === "android" ? { multiline: true, numberOfLines: 1 } : {};

/** On phones no button takes the focus. */
export const keepFieldFocusProps: KeepFieldFocusProps = {};
