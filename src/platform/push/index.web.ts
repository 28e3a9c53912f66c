import { pushStream } from "./stream.web";
import type { Badge, Push } from "./types";

export type * from "./types";

export const push: Push = pushStream;

let count = 0;

/** A page has no icon of its own; its title carries the figure. */
const set = async (next: number) => {
  count = Math.max(0, next);
  const title = document.title.replace(/^\(\d+\) ?/, "");
  document.title = count === 0 ? title : `(${count}) ${title}`;
};

export const badge: Badge = {
  get: async () => count,
  set,
  clear: () => set(0),
};
