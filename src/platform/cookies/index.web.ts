import type { Cookies } from "./types";

export type * from "./types";

/** A page reaches the cookies of its own host only: the one that the app, the broker and the chart pages share. */
export const cookies: Cookies = {
  set(_domain, name, value) {
    document.cookie = `${name}=${value}; path=/; SameSite=Lax`;
  },
};
