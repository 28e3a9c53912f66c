import { deviceFacts } from "../../platform/deviceFacts";
import { overTheAir } from "../../platform/overTheAir";
import { AndroidText } from "../../ui/text/AndroidText";
import { createStyles } from "../../ui/styles";
import { textStyles } from "../../ui/text/textStyles";

const update = overTheAir.updateId && `(${overTheAir.updateId.slice(0, 4)})`;
const version = `V ${deviceFacts.appVersion} ${update} - ${deviceFacts.buildNumber} `;

export function VersionText() {
  const styles = useStyles();
  return <AndroidText style={styles.text}>{version}</AndroidText>;
}

const useStyles = createStyles(({ colors }) => ({
  text: { ...textStyles.footnote, textAlign: "center", color: colors.text[1] },
}));
