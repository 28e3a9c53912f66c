// Runs before `npm start` and `npm test`, on whatever Node is there: installs the packages when the
// lock file is newer than what lies in node_modules.
import { spawnSync } from "node:child_process";
import { existsSync, statSync } from "node:fs";

const installed = "node_modules/.package-lock.json";
const changed = (file) => statSync(file).mtimeMs;

if (!existsSync(installed) || changed("package-lock.json") > changed(installed)) {
  console.log("Installing packages …");
  const { status } = spawnSync("npm", ["ci", "--no-audit", "--no-fund", "--loglevel=error"], {
    stdio: "inherit",
    shell: process.platform === "win32",
  });
  process.exit(status ?? 1);
}
