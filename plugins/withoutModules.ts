import type { ConfigPlugin } from "expo/config-plugins";
import { withPodfile, withSettingsGradle } from "expo/config-plugins";

function replaceOnce(text: string, mark: string, replacement: string) {
  if (!text.includes(mark)) throw new Error(`The native project has no "${mark}" any more`);
  return text.replace(mark, replacement);
}

/**
 * This library's module for Expo starts Facebook's SDK at each launch of an iPhone's app, before the
 * user has agreed. The SDK itself is linked by React Native.
 */
const STARTS_BY_ITSELF = "react-native-fbsdk-next";

/**
 * Keeps kits out of a build whose tenant doesn't use them. `react-native.config.ts` does the same, but
 * Expo links what it takes for a module of its own without asking there.
 */
const withoutModules: ConfigPlugin<string[]> = (config, unused) => {
  const names = Array.from(new Set([...unused, STARTS_BY_ITSELF]));
  const list = `[${names.map((name) => `'${name}'`).join(", ")}]`;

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
