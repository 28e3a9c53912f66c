import { requireOptionalNativeModule } from "expo";
import type { Cookies } from "./types";

export type * from "./types";

interface DeviceCookies {
  set(domain: string, name: string, value: string): Promise<void>;
  get(domain: string, name: string): Promise<string | null>;
}

const store = requireOptionalNativeModule<DeviceCookies>("MarketloomCookies");

export const cookies: Cookies = {
  set(domain, name, value) {
    store?.set(domain, name, value).catch((error: unknown) => {
      console.error(`The cookie "${name}" wasn't kept:`, error);
    });
  },
  async get(domain, name) {
    return (await store?.get(domain, name)) ?? undefined;
  },
};
