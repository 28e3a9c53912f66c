import chromium from "@sparticuz/chromium";
import { type Browser, chromium as driver } from "playwright-core";

/**
 * One Chromium for a test file. The one from the registry runs without any package of the system;
 * `CHROMIUM` names another.
 */
export async function openBrowser(): Promise<Browser> {
  return driver.launch({
    executablePath: process.env["CHROMIUM"] ?? (await chromium.executablePath()),
    args: [
      "--disable-background-networking",
      "--disable-component-update",
      "--disable-quic",
      "--disable-sync",
      "--font-render-hinting=none",
      "--no-first-run",
    ],
    headless: true,
  });
}
