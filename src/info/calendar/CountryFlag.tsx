import { memo } from "react";
import { Image, View } from "react-native";

import { convertSize } from "../../core/device";
import { buildSettings } from "../../platform/buildSettings";
import { createStyles } from "../../ui/styles";
import { AndroidText } from "../../ui/text/AndroidText";
import { textStyles } from "../../ui/text/textStyles";
import { flagNameOf } from "./calendarTexts";

interface CountryProps {
  countryCode?: string;
}

export const CountryFlag = memo(function CountryFlag({ countryCode }: CountryProps) {
  const styles = useStyles();
  const name = flagNameOf(countryCode);
  const service = buildSettings.FLAG_IMAGES_URL;
  if (!name || !service) return <View style={styles.flag} />;
  return (
    <View aria-hidden style={[styles.flag, styles.border]}>
      <Image source={{ uri: `${service}/h24/${name}.png` }} style={styles.image} />
    </View>
  );
});

/** The flag with the country's code. */
export function CalendarEventSelectorCountryFlag({ countryCode }: CountryProps) {
  const styles = useStyles();
  return (
    <View style={styles.row}>
      <CountryFlag countryCode={countryCode} />
      <AndroidText numberOfLines={1} style={styles.code}>
        {countryCode?.toUpperCase()}
      </AndroidText>
    </View>
  );
}

const useStyles = createStyles(({ colors }) => ({
  flag: { width: convertSize(20), height: convertSize(14) },
  border: { borderWidth: 1, borderColor: colors.border[0] },
  image: { width: "100%", height: "100%" },
  row: { flexDirection: "row", alignItems: "center", gap: convertSize(4) },
  code: { ...textStyles.caption },
}));
