import { t } from "../../core/language/translation";
import { useTheme } from "../../core/theme/theme";
import { EOrderType } from "../../model/order";
import { Button } from "../buttons/Button";
import { AntDesignIcon, FeatherIcon, IoniconsIcon, MaterialIconsIcon } from "../Icon";
import { LoadingSpinner } from "../loading/LoadingSpinner";
import { Row, Section } from "./Section";

const VARIANTS = ["default", "light", "subtle", "border"] as const;

export function Buttons() {
  const { theme } = useTheme();
  const color = theme.colors.text[0];
  return (
    <Section name="Buttons">
      {VARIANTS.map((variant) => (
        <Row key={variant}>
          <Button stretch variant={variant}>
            {t("CONFIRM")}
          </Button>
          <Button stretch disabled variant={variant}>
            {t("CONFIRM")}
          </Button>
        </Row>
      ))}
      <Row>
        {VARIANTS.map((variant) => (
          <Button key={variant} stretch loading variant={variant}>
            {t("CONFIRM")}
          </Button>
        ))}
      </Row>
      {[false, true].map((disabled) => (
        <Row key={String(disabled)}>
          <Button stretch disabled={disabled} orderType={EOrderType.SELL}>
            {t("SELL")}
          </Button>
          <Button stretch disabled={disabled} orderType={EOrderType.BUY}>
            {t("BUY")}
          </Button>
          <Button stretch disabled={disabled} orderType={EOrderType.BUY} variant="border">
            {t("BUY")}
          </Button>
        </Row>
      ))}
      <Button>{t("AGREE AND CONTINUE")}</Button>
      <Row>
        <IoniconsIcon name="calendar-outline" color={color} />
        <FeatherIcon name="search" color={color} />
        <MaterialIconsIcon name="close" color={color} />
        <AntDesignIcon name="star" color={color} />
        <LoadingSpinner />
      </Row>
    </Section>
  );
}
