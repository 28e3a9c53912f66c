import type { ThemeColors } from "../../core/theme/palettes";
import { rgba } from "../../core/theme/theme";
import { BUY_ORDER_TYPES, type EOrderType, SELL_ORDER_TYPES } from "../../model/order";

export type ButtonVariant = "default" | "light" | "subtle" | "border";

interface ButtonLook {
  variant: ButtonVariant;
  disabled: boolean;
  orderType?: EOrderType;
  showOrderTypeColors: boolean;
  textColor?: "light" | "default";
}

const WHITE = "rgb(255, 255, 255)";

export function getButtonColors(colors: ThemeColors, look: ButtonLook) {
  const orderColor = look.orderType == null ? undefined : getOrderColor(colors, look);
  return {
    background: getBackground(colors, look, orderColor),
    label: getLabelColor(colors, look, orderColor),
    border: look.variant === "border" ? (orderColor ?? colors.primary) : undefined,
    spinner: look.variant === "default" ? WHITE : colors.primary,
  };
}

function getOrderColor(
  colors: ThemeColors,
  { orderType, showOrderTypeColors, disabled }: ButtonLook,
): string {
  const isOneOf = (types: readonly EOrderType[]) => types.some((type) => type === orderType);
  const faded = (color: string) => (disabled ? rgba(color, 0.4) : color);
  if (showOrderTypeColors && isOneOf(BUY_ORDER_TYPES)) return faded(colors.pnl.green);
  if (showOrderTypeColors && isOneOf(SELL_ORDER_TYPES)) return faded(colors.pnl.red);
  return colors.background[2];
}

function getBackground(
  colors: ThemeColors,
  { variant, disabled }: ButtonLook,
  orderColor?: string,
) {
  const faded = (color: string) => (disabled ? rgba(color, 0.3) : color);
  if (variant === "border") return colors.background[0];
  if (orderColor) return orderColor;
  if (variant === "light") return faded(colors.background[2]);
  if (variant === "subtle") return colors.transparent;
  return faded(colors.primary);
}

function getLabelColor(colors: ThemeColors, look: ButtonLook, orderColor?: string) {
  const { variant, disabled } = look;
  if (orderColor && look.showOrderTypeColors) return variant === "border" ? orderColor : WHITE;
  const faded = (color: string) => (disabled ? rgba(color, 0.4) : color);
  if (look.textColor === "light") return faded(colors.text[2]);
  if (variant === "light") return faded(colors.text[0]);
  if (variant === "border" || variant === "subtle") return faded(colors.primary);
  return disabled ? rgba(WHITE, 0.6) : WHITE;
}
