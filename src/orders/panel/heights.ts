import { convertSize } from "../../core/device";

/** The collapsed buy/sell sheet, which lies over the foot of the Trade tab. */
export const ORDER_TYPE_BASE_HEIGHT = convertSize(60);
/** The same with one-click trading on. */
export const ORDER_TYPE_BASE_HEIGHT_WITH_OCT = convertSize(110);
