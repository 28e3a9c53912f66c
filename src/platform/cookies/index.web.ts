import type { Cookies } from "./types";

export type * from "./types";

/** A page reaches the cookies of its own host only: the one that the app, the broker and the chart pages share. */
export const cookies: Cookies = {
  set(_domain, name, value) {
    document.cookie = `${name}=${encodeURIComponent(value)}; path=/; SameSite=Lax`;
  },
  async get(_domain, name) {
    const held = document.cookie.split("; ").find((cookie) => cookie.startsWith(`${name}=`));
    return held === undefined ? undefined : decodeURIComponent(held.slice(name.length + 1));
  },
};
