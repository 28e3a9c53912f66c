import type { ConfigPlugin } from "expo/config-plugins";
import { withPodfile, withSettingsGradle } from "expo/config-plugins";

function replaceOnce(text: string, mark: string, replacement: string) {
  if (!text.includes(mark)) throw new Error(`The native project has no "${mark}" any more`);
  return text.replace(mark, replacement);
}

/**
 * Keeps Expo modules out of a build whose tenant doesn't use them. `react-native.config.ts` does the
 * same for all other native kits, but Expo links its own modules without asking it.
 */
const withoutModules: ConfigPlugin<string[]> = (config, names) => {
  const modules = names.filter((name) => name.startsWith("expo-"));
  if (modules.length === 0) return config;
  const list = `[${modules.map((name) => `'${name}'`).join(", ")}]`;

  const withIos = withPodfile(config, (podfile) => {
    podfile.modResults.contents = replaceOnce(
      podfile.modResults.contents,
      "use_expo_modules!\n",
      `use_expo_modules!(exclude: ${list})\n`,
    );
    return podfile;
  });
  return withSettingsGradle(withIos, (gradle) => {
    gradle.modResults.contents = replaceOnce(
      gradle.modResults.contents,
      "expoAutolinking.useExpoModules()",
      `expoAutolinking.exclude = ${list}\nexpoAutolinking.useExpoModules()`,
    );
    return gradle;
  });
};

export default withoutModules;
