import type { ConfigPlugin } from "expo/config-plugins";
import { withAndroidManifest } from "expo/config-plugins";

const RULE = "android:allowBackup";

/** AppsFlyer's library allows backups: without this mark its manifest and ours don't merge. */
const withOwnBackupRule: ConfigPlugin = (config) =>
  withAndroidManifest(config, (android) => {
    for (const { $: attributes } of android.modResults.manifest.application ?? []) {
      const replaced = attributes["tools:replace"]?.split(",").map((name) => name.trim()) ?? [];
      if (!replaced.includes(RULE)) attributes["tools:replace"] = [...replaced, RULE].join(",");
    }
    return android;
  });

export default withOwnBackupRule;
