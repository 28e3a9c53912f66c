import { memo } from "react";

import { useCompanyIntegrationType } from "../../core/company/integration";
import { useTranslation } from "../../core/language/translation";
import { getCloseOrderTextByLanguage } from "../../core/orderLabels";
import type { OpenOrder } from "../../model/orderRecords";
import { askToClose } from "../closing/actions";
import { finiteVolumeText } from "../figures";
import { orderService } from "../orders";
import { LiveOrderRow } from "../rows/LiveOrderRow";
import { SymbolOrderOptionColumn as Column } from "../rows/SymbolOrderOptionItemBase";
import type { OrderRowProps } from "../rows/SymbolOrderOptionItemBase";
import { LiveOrderProfit } from "./LiveOrderProfit";

export const SymbolOrdersOpenOptionItem = memo(function SymbolOrdersOpenOptionItem(
  row: OrderRowProps<OpenOrder>,
) {
  const { order } = row;
  const { t } = useTranslation();
  const { isMT5, isCentroid } = useCompanyIntegrationType();
  return (
    <LiveOrderRow
      {...row}
      numberLabel={isCentroid ? t("ID") : t("Order No.")}
      closeText={getCloseOrderTextByLanguage()}
      onCloseOrder={askToClose}
    >
      <Column title={isMT5 ? t("Volume") : t("Size")}>{finiteVolumeText(order.lotSize)}</Column>
      <Column title={t("Profit/Loss")}>
        <LiveOrderProfit order={order} size={14} onProfitChange={orderService.updateOrderProfit} />
      </Column>
    </LiveOrderRow>
  );
});
