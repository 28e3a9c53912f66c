import { t } from "../../core/language/translation";
import { isDarkTheme, useTheme } from "../../core/theme/theme";
import { HTMLRenderer } from "../html/HTMLRenderer";
import {
  SvgIcForceUpdateDark,
  SvgIcForceUpdateLight,
  SvgIcMaintenanceDark,
  SvgIcMaintenanceLight,
  SvgIcUpdatingDark,
  SvgIcUpdatingLight,
} from "../illustrations";
import { CollapsibleView } from "../layout/CollapsibleView";
import { EmptyDescription } from "../lists/EmptyDescription";
import { AndroidText } from "../text/AndroidText";
import { FormattedNumberText } from "../text/FormattedNumberText";
import { Tag } from "../text/Tag";
import { Row, Section } from "./Section";

const ARTICLE =
  '<p>Gold <b>rises</b> by <font color="red">2 %</font> today.</p><ul><li>EURUSD</li></ul>';

export function Display() {
  const { theme } = useTheme();
  const { colors } = theme;
  const artwork = isDarkTheme(theme.scheme)
    ? [SvgIcForceUpdateDark, SvgIcMaintenanceDark, SvgIcUpdatingDark]
    : [SvgIcForceUpdateLight, SvgIcMaintenanceLight, SvgIcUpdatingLight];
  return (
    <Section name="Display">
      <Row>
        <Tag>MT5</Tag>
        <Tag size="large">{t("Open Positions")}</Tag>
        <Tag size="large" textColor="white" backgroundColor={colors.tag.red}>
          {t("SELL")}
        </Tag>
      </Row>
      <Row>
        <FormattedNumberText value={12345.6} showCurrencySymbol />
        <FormattedNumberText
          value={42.5}
          showNumericSymbol
          showPlusIfProfit
          showProfitOrLossColor
        />
        <FormattedNumberText value={-42.5} showNumericSymbol showProfitOrLossColor />
        <FormattedNumberText />
      </Row>
      <CollapsibleView title={t("Account Balance")} bodyHeight={60}>
        <AndroidText>{t("Help is on the way!")}</AndroidText>
      </CollapsibleView>
      <HTMLRenderer value={ARTICLE} />
      <EmptyDescription />
      <Row>
        {artwork.map((Picture, index) => (
          <Picture key={index} width={134} height={134} />
        ))}
      </Row>
    </Section>
  );
}
