import type { ConfigPlugin } from "expo/config-plugins";
import { withDangerousMod } from "expo/config-plugins";
import { writeFile } from "node:fs/promises";
import { join } from "node:path";

/**
 * Leaves the tenant's name in the native projects. Xcode and Android Studio read the app's
 * configuration again while they build, without the variables of the shell that made the projects.
 */
const withTenantName: ConfigPlugin<string> = (config, tenant) =>
  (["android", "ios"] as const).reduce(
    (before, platform) =>
      withDangerousMod(before, [
        platform,
        async (project) => {
          await writeFile(join(project.modRequest.platformProjectRoot, "tenant"), `${tenant}\n`);
          return project;
        },
      ]),
    config,
  );

export default withTenantName;
