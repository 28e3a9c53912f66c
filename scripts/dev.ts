import { spawn } from "node:child_process";

/** Fast refresh in the browser: the app comes from the bundler, its data from the local broker. */
const broker = `http://localhost:${process.env["BROKER_PORT"] ?? "8790"}`;

const bundler = spawn("expo", ["start", "--web"], {
  stdio: "inherit",
  env: {
    ...process.env,
    EXPO_NO_TELEMETRY: "1",
    DOMAIN: broker,
    API_DOMAIN: broker,
    STATIC_DOMAIN: broker,
  },
});
bundler.on("close", (code) => process.exit(code ?? 0));
process.on("exit", () => bundler.kill());

await import("../broker/main.ts");
