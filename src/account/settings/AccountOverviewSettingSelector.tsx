import { isRTL } from "../../core/language/language";
import { useUserPreferenceWithKeys } from "../../core/preferences";
import { useTheme } from "../../core/theme/theme";
import { AndroidSwitch } from "../../ui/fields/Switch";
import { MaterialIconsIcon } from "../../ui/Icon";
import { LoadingSpinner } from "../../ui/loading/LoadingSpinner";
import { createStyles } from "../../ui/styles";
import { AndroidText } from "../../ui/text/AndroidText";
import { textStyles } from "../../ui/text/textStyles";
import type { SettingOption } from "./settingGroups";
import { SettingRow } from "./settingParts";

/** A row of Settings. */
export function AccountOverviewSettingSelector({
  value,
  switchComponent,
  switchValue,
  onPress,
  ...row
}: Omit<SettingOption, "hidden">) {
  const styles = useStyles();
  if (switchComponent) {
    return (
      <SettingRow {...row}>
        <OneClickSwitch label={row.title} value={switchValue} onFlip={onPress} />
      </SettingRow>
    );
  }
  return (
    <SettingRow {...row} onPress={onPress}>
      {value ? <AndroidText style={styles.value}>{value}</AndroidText> : null}
      <MaterialIconsIcon
        name={isRTL() ? "arrow-back-ios" : "arrow-forward-ios"}
        size={12}
        style={styles.chevron}
      />
    </SettingRow>
  );
}

/** It shows what the broker has confirmed, and never moves by itself. */
function OneClickSwitch(props: { label: string; value?: boolean; onFlip: () => void }) {
  const { theme } = useTheme();
  const { loadingUpdateUserPreferenceOCT } = useUserPreferenceWithKeys([
    "loadingUpdateUserPreferenceOCT",
  ]);
  if (loadingUpdateUserPreferenceOCT) {
    return <LoadingSpinner size={20} color={theme.colors.primary} />;
  }
  return (
    <AndroidSwitch aria-label={props.label} value={props.value} onValueChange={props.onFlip} />
  );
}

const useStyles = createStyles(({ colors }) => ({
  value: { color: colors.text[2], ...textStyles.bodySmall },
  chevron: { color: colors.text[2] },
}));
