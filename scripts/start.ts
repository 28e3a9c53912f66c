import { buildWebApp } from "./webApp.ts";

process.env["TENANT"] ||= "demo";
await buildWebApp();
await import("../broker/main.ts");
