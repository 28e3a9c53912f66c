import { t } from "../../core/translation";
import { EOrderType } from "../../model/order";
import { Button } from "../Button";
import { AntDesignIcon, FeatherIcon, IoniconsIcon, MaterialIconsIcon } from "../Icon";
import { LoadingSpinner } from "../LoadingSpinner";
import { Row, Section } from "./Section";

const VARIANTS = ["default", "light", "subtle", "border"] as const;

export function Buttons() {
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
          <Button stretch loading variant={variant}>
            {t("CONFIRM")}
          </Button>
        </Row>
      ))}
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
        <IoniconsIcon name="calendar-outline" />
        <FeatherIcon name="search" />
        <MaterialIconsIcon name="close" />
        <AntDesignIcon name="star" />
        <LoadingSpinner />
      </Row>
    </Section>
  );
}
