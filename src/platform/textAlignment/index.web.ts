import type { ToLineStart } from "./types";

export type * from "./types";

const RIGHT = { textAlign: "right" } as const;

/** A browser goes by the text: "EURUSD" would stand at the wrong end of an Arabic row. */
export const toLineStart: ToLineStart = () =>
  document.documentElement.dir === "rtl" ? RIGHT : undefined;
