import { isDarkTheme, useTheme } from "../../core/theme";
import { t } from "../../core/translation";
import { AndroidText } from "../AndroidText";
import { CollapsibleView } from "../CollapsibleView";
import { EmptyDescription } from "../EmptyDescription";
import { FormattedNumberText } from "../FormattedNumberText";
import { HTMLRenderer } from "../HTMLRenderer";
import {
  SvgIcForceUpdateDark,
  SvgIcForceUpdateLight,
  SvgIcMaintenanceDark,
  SvgIcMaintenanceLight,
  SvgIcUpdatingDark,
  SvgIcUpdatingLight,
} from "../illustrations";
import { Tag } from "../Tag";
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
