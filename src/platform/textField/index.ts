import type { OnEndOfEditing } from "./types";

export type { EndOfEditing } from "./types";

export const onEndOfEditing: OnEndOfEditing = (handler) => ({ onEndEditing: handler });
