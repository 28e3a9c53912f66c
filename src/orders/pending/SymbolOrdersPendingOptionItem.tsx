import { memo } from "react";

import { useCompanyIntegrationType } from "../../core/company/integration";
import { useTranslation } from "../../core/language/translation";
import type { PendingOrder } from "../../model/orderRecords";
import { askToDelete } from "../closing/actions";
import { finiteVolumeText, priceText } from "../figures";
import { LiveOrderRow } from "../rows/LiveOrderRow";
import { SymbolOrderOptionColumn as Column } from "../rows/SymbolOrderOptionItemBase";
import type { OrderRowProps } from "../rows/SymbolOrderOptionItemBase";

export const SymbolOrdersPendingOptionItem = memo(function SymbolOrdersPendingOptionItem(
  row: OrderRowProps<PendingOrder>,
) {
  const { order } = row;
  const { t } = useTranslation();
  const { isMT5, isCentroid } = useCompanyIntegrationType();
  return (
    <LiveOrderRow
      {...row}
      numberLabel={isCentroid ? t("Order ID") : t("Order No.")}
      closeText={t("DELETE")}
      onCloseOrder={askToDelete}
    >
      <Column title={isMT5 || isCentroid ? t("Volume") : t("Size")}>
        {finiteVolumeText(order.lotSize)}
      </Column>
      <Column title={t("Price")}>{priceText(order.price, order.decimal)}</Column>
    </LiveOrderRow>
  );
});
