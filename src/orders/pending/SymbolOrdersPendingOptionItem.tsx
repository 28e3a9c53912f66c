import { memo } from "react";

import { useCompanyIntegrationType } from "../../core/company/integration";
import { useTranslation } from "../../core/language/translation";
import { LiveSymbolPrice } from "../../market/prices/LiveSymbolPrice";
import type { PendingOrder } from "../../model/orderRecords";
import { EDataTestId } from "../../ui/testIds";
import { askToDelete } from "../closing/actions";
import { finiteVolumeText, priceText } from "../figures";
import { editOrder, usePermissions, useShownPrice } from "../rows/liveRow";
import { MiniButton } from "../rows/MiniButton";
import {
  SymbolOrderOptionColumn as Column,
  SymbolOrderOptionItemBase,
} from "../rows/SymbolOrderOptionItemBase";
import type { OrderRowProps } from "../rows/SymbolOrderOptionItemBase";
import { TrackButton } from "../rows/TrackButton";

/** A pending order. A tick renders the current price, never the row. */
export const SymbolOrdersPendingOptionItem = memo(function SymbolOrdersPendingOptionItem({
  order,
  navigateToTrade,
  onExpand,
}: OrderRowProps<PendingOrder>) {
  const { t } = useTranslation();
  const { isMT5, isCentroid } = useCompanyIntegrationType();
  const { canClose, canEdit } = usePermissions(order);
  const { onPriceChange, asShown } = useShownPrice(order);
  return (
    <SymbolOrderOptionItemBase
      order={order}
      navigateToTrade={navigateToTrade}
      number={`${isCentroid ? t("Order ID") : t("Order No.")}: ${order.orderId}`}
      testID={EDataTestId.ASSET_PENDING_LIST_ITEM}
      numberTestID={EDataTestId.ASSET_PENDING_LIST_ITEM_ORDER_NO}
      detailsTestID={EDataTestId.ASSET_PENDING_LIST_ITEM_EXPAND}
      onExpand={() => onExpand(asShown())}
      suffix={
        <>
          {!isCentroid && <TrackButton order={order} />}
          <MiniButton
            testID={EDataTestId.ASSET_PENDING_BUTTON_CLOSE}
            disable={!canClose}
            onPress={() => askToDelete(asShown())}
          >
            {t("DELETE")}
          </MiniButton>
          {!isCentroid && (
            <MiniButton
              testID={EDataTestId.ASSET_PENDING_BUTTON_EDIT}
              disable={!canEdit}
              onPress={() => editOrder(order)}
            >
              {t("EDIT")}
            </MiniButton>
          )}
        </>
      }
    >
      <Column title={isMT5 || isCentroid ? t("Volume") : t("Size")}>
        {finiteVolumeText(order.lotSize)}
      </Column>
      <Column title={t("Price")}>{priceText(order.price, order.decimal)}</Column>
      <Column title={t("Current Price")}>
        <LiveSymbolPrice
          isPendingOrder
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
