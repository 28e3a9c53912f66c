import { buildWebApp } from "./webApp.ts";

await buildWebApp();
await import("../broker/main.ts");
