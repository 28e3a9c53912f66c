import { memo } from "react";

import { useCompanyIntegrationType } from "../../core/company/integration";
import { useTranslation } from "../../core/language/translation";
import { getCloseOrderTextByLanguage } from "../../core/orderLabels";
import { LiveSymbolPrice } from "../../market/prices/LiveSymbolPrice";
import type { OpenOrder } from "../../model/orderRecords";
import { EDataTestId } from "../../ui/testIds";
import { askToClose } from "../closing/actions";
import { finiteVolumeText } from "../figures";
import { orderService } from "../orders";
import { editOrder, usePermissions, useShownPrice } from "../rows/liveRow";
import { MiniButton } from "../rows/MiniButton";
import {
  SymbolOrderOptionColumn as Column,
  SymbolOrderOptionItemBase,
} from "../rows/SymbolOrderOptionItemBase";
import type { OrderRowProps } from "../rows/SymbolOrderOptionItemBase";
import { TrackButton } from "../rows/TrackButton";
import { LiveOrderProfit } from "./LiveOrderProfit";

/** An open position. A tick renders its profit and its price, never the row. */
export const SymbolOrdersOpenOptionItem = memo(function SymbolOrdersOpenOptionItem({
  order,
  navigateToTrade,
  onExpand,
}: OrderRowProps<OpenOrder>) {
  const { t } = useTranslation();
  const { isMT5, isCentroid } = useCompanyIntegrationType();
  const { canClose, canEdit } = usePermissions(order);
  const { onPriceChange, asShown } = useShownPrice(order);
  return (
    <SymbolOrderOptionItemBase
      order={order}
      navigateToTrade={navigateToTrade}
      showOrderType={!isCentroid}
      number={`${isCentroid ? t("ID") : t("Order No.")}: ${order.orderId}`}
      testID={EDataTestId.ASSET_OPEN_LIST_ITEM}
      numberTestID={EDataTestId.ASSET_OPEN_LIST_ITEM_ORDER_NO}
      detailsTestID={EDataTestId.ASSET_OPEN_LIST_ITEM_EXPAND}
      onExpand={() => onExpand(asShown())}
      suffix={
        <>
          {!isCentroid && <TrackButton order={order} />}
          <MiniButton
            testID={EDataTestId.ASSET_OPEN_BUTTON_CLOSE}
            disable={!canClose}
            onPress={() => askToClose(asShown())}
          >
            {getCloseOrderTextByLanguage()}
          </MiniButton>
          <MiniButton
            testID={EDataTestId.ASSET_OPEN_BUTTON_EDIT}
            disable={!canEdit}
            onPress={() => editOrder(order)}
          >
            {t("EDIT")}
          </MiniButton>
        </>
      }
    >
      <Column title={isMT5 ? t("Volume") : t("Size")}>{finiteVolumeText(order.lotSize)}</Column>
      <Column title={t("Profit/Loss")}>
        <LiveOrderProfit order={order} size={14} onProfitChange={orderService.updateOrderProfit} />
      </Column>
      <Column title={t("Current Price")}>
        <LiveSymbolPrice
          symbol={order.symbol}
          decimal={order.decimal}
          orderType={order.orderType}
          currentPrice={order.currentPrice}
          onPriceChange={onPriceChange}
        />
      </Column>
    </SymbolOrderOptionItemBase>
  );
});
