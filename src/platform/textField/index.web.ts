import type { CenteredFieldProps, KeepFieldFocusProps, OnEndOfEditing } from "./types";

export type { EndOfEditing } from "./types";

/** Browsers know only that a field has lost the focus. */
export const onEndOfEditing: OnEndOfEditing = (handler) => ({
  onBlur: ({ nativeEvent }) =>
    handler({
      nativeEvent: { text: "text" in nativeEvent ? String(nativeEvent.text) : "" },
    }),
});

export const centeredFieldProps: CenteredFieldProps = {};

export const keepFieldFocusProps: KeepFieldFocusProps = {
  onMouseDown: (event) => event.preventDefault(),
};
