import { LIGHT_THEME_COLORS as colors } from "../../core/theme/palettes";
import { EOrderType } from "../../model/order";
import { getButtonColors } from "./buttonColors";

const WHITE = "rgb(255, 255, 255)";
const enabled = { variant: "default", disabled: false, showOrderTypeColors: true } as const;

test.each([
  ["a plain button", {}, { background: colors.primary, label: WHITE }],
  [
    "a subtle button",
    { variant: "subtle" },
    { background: colors.transparent, label: colors.primary },
  ],
  [
    "a buy button",
    { orderType: EOrderType.BUY_LIMIT },
    { background: colors.pnl.green, label: WHITE },
  ],
  ["a sell button", { orderType: EOrderType.SELL }, { background: colors.pnl.red, label: WHITE }],
  [
    "a sell button with a border",
    { orderType: EOrderType.SELL, variant: "border" },
    { background: colors.background[0], label: colors.pnl.red, border: colors.pnl.red },
  ],
  [
    "a sell button without order colours",
    { orderType: EOrderType.SELL, showOrderTypeColors: false },
    { background: colors.background[2], label: WHITE },
  ],
  [
    "a button for an order type that neither buys nor sells",
    { orderType: EOrderType.BALANCE },
    { background: colors.background[2], label: WHITE },
  ],
  [
    "a disabled button",
    { disabled: true },
    { background: "rgba(0, 180, 201, 0.3)", label: "rgba(255, 255, 255, 0.6)" },
  ],
  [
    "a disabled sell button",
    { disabled: true, orderType: EOrderType.SELL },
    { background: "rgba(246, 70, 93, 0.4)", label: WHITE },
  ],
] as const)("%s has the right colours", (_case, look, expected) => {
  expect(getButtonColors(colors, { ...enabled, ...look })).toMatchObject(expected);
});
