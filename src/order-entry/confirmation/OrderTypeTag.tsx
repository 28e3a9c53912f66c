import { useTranslation } from "../../core/language/translation";
import { ORDER_TYPE_EDIT_ORDER_TAG_TEXT_FN_MAP } from "../../core/orderLabels";
import type { EOrderType } from "../../model/order";
import { OutlinedTag } from "../../orders/details/OutlinedTag";
import { colorOfSide } from "../../orders/OrderTypeText";

export function OrderTypeTag({ orderType, testID }: { orderType: EOrderType; testID: string }) {
  useTranslation();
  return (
    <OutlinedTag color={colorOfSide(orderType)} testID={testID}>
      {ORDER_TYPE_EDIT_ORDER_TAG_TEXT_FN_MAP[orderType]()}
    </OutlinedTag>
  );
}
