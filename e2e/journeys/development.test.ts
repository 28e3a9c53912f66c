import assert from "node:assert/strict";
import { spawn, spawnSync } from "node:child_process";
import { createInterface } from "node:readline";
import type { Page } from "playwright-core";

import { DEMO_PASSWORD } from "../../broker/seed.ts";
import { journey, openBrowserForFile, PATIENCE, until } from "../phone.ts";

openBrowserForFile();

/** `npm run dev` on any free port, up to the address that it asks to open. It ends with the page. */
async function startDevelopment(page: Page) {
  const server = spawn(process.execPath, ["scripts/dev.ts"], {
    env: { ...process.env, BROKER_PORT: "0" },
    stdio: ["ignore", "pipe", "inherit"],
  });
  page.on("close", () => server.kill());
  for await (const line of createInterface(server.stdout)) {
    const address = /Open the app at (\S+)/.exec(line)?.[1];
    if (address) return address;
  }
  throw new Error("The development server ended before it was up");
}

journey("where the bundler serves the app, a developer gets live prices, too", async (phone) => {
  const { page, see, tap } = phone;
  const address = await startDevelopment(page);
  let hasLivePrices = false;
  page.on("websocket", (socket) => {
    socket.on("framereceived", ({ payload }) => {
      hasLivePrices ||= payload.includes("MESSAGE");
    });
  });
  // The first time, the bundler reads all the code. No sign-in waits so long for the parts that it needs.
  const timeout = 400_000;
  const parts = [/\/sockJS\.bundle/, /\/MainNavigation\.bundle/];
  await Promise.all([
    ...parts.map((part) => page.waitForResponse(part, { timeout })),
    page.goto(address, { timeout }),
  ]);
  await see("login-user-id").fill("trader@example.com");
  await see("login-password").fill(DEMO_PASSWORD);
  await tap("login-submit");
  await until(async () => hasLivePrices);
});

journey("where another broker has the port, a developer reads so at once", async ({ broker }) => {
  const { status, stderr } = spawnSync(process.execPath, ["scripts/dev.ts"], {
    env: { ...process.env, BROKER_PORT: String(broker.port) },
    encoding: "utf8",
    timeout: PATIENCE,
  });
  assert.match(stderr, /^Port \d+ can't be had.+\n$/);
  assert.equal(status, 1);
});
