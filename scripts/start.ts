import { buildWebApp } from "./webApp.ts";

process.env["TENANT"] ||= "demo";
await buildWebApp();
const { broker } = await import("../broker/main.ts");
console.log(`Open the app at ${broker.url}/phone`);
