import { convertSize } from "../../core/device";
import { useUserPreferenceWithKeys } from "../../core/preferences";

/** The collapsed buy/sell sheet, which lies over the foot of the Trade tab. */
export const ORDER_TYPE_BASE_HEIGHT = convertSize(60);
/** The same with one-click trading on. */
const ORDER_TYPE_BASE_HEIGHT_WITH_OCT = convertSize(110);

/** What the collapsed sheet covers of its screen. */
export const useBuySellBarHeight = () =>
  useUserPreferenceWithKeys(["isUserOCTEnable"]).isUserOCTEnable
    ? ORDER_TYPE_BASE_HEIGHT_WITH_OCT
    : ORDER_TYPE_BASE_HEIGHT;
