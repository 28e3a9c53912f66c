import { BigNumber, numberOrDefault } from "../../model/number";
import { EOrderStatus, EOrderType } from "../../model/order";
import type { HistoryOrder } from "../../model/orderRecords";
import { NO_FIGURE } from "../../ui/text/numberText";
import { filledVolumeText, finiteVolumeText, volumeText } from "../figures";

/** Money paid in or out: no trade. */
export const isBalanceOrCredit = (orderType: EOrderType) =>
  orderType === EOrderType.BALANCE || orderType === EOrderType.CREDIT;

/** Its `profit` has reached the account, unlike that of an order that expired or was deleted. */
export const isRealised = ({ status, orderType }: HistoryOrder) =>
  status === EOrderStatus.CLOSED ||
  status === EOrderStatus.CREDITED ||
  isBalanceOrCredit(orderType);

/** On MetaTrader 5 a part of a position reads "0.4 / 1". */
export function closedVolumeText(
  {
    orderType,
    lotSize,
    totalLotSize,
  }: Pick<HistoryOrder, "orderType" | "lotSize" | "totalLotSize">,
  isMT5: boolean,
) {
  if (isBalanceOrCredit(orderType)) return NO_FIGURE;
  if (!isMT5) return volumeText(lotSize);
  if (!Number.isFinite(lotSize) || !Number.isFinite(totalLotSize)) return NO_FIGURE;
  return lotSize === totalLotSize
    ? finiteVolumeText(lotSize)
    : filledVolumeText(lotSize, totalLotSize);
}

type Amount = "realizedProfitLoss" | "credit" | "deposit" | "withdrawal";

/** An entry without the amount adds nothing. */
export const totalOf = (entries: readonly Pick<HistoryOrder, Amount>[], amount: Amount) =>
  entries
    .reduce((sum, entry) => sum.plus(numberOrDefault(entry[amount])), new BigNumber(0))
    .toNumber();
