import { useOTAUpdateVersion } from "../../core/updateVersion";
import { deviceFacts } from "../../platform/deviceFacts";
import { createStyles } from "../../ui/styles";
import { AndroidText } from "../../ui/text/AndroidText";
import { textStyles } from "../../ui/text/textStyles";

export function VersionText() {
  const styles = useStyles();
  const update = useOTAUpdateVersion();
  const version = `V ${deviceFacts.appVersion} ${update && `(${update})`} - ${deviceFacts.buildNumber} `;
  return <AndroidText style={styles.text}>{version}</AndroidText>;
}

const useStyles = createStyles(({ colors }) => ({
  text: { ...textStyles.footnote, textAlign: "center", color: colors.text[1] },
}));
