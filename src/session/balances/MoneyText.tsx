import type { ComponentProps } from "react";

import { FormattedNumberText } from "../../ui/text/FormattedNumberText";
import { useAuthWithKeys } from "../auth";

type MoneyTextProps = Omit<
  ComponentProps<typeof FormattedNumberText>,
  "baseCurrency" | "decimals" | "showCurrencySymbol" | "showNumericSymbol"
>;

/** An amount in the selected account's currency. */
export function MoneyText(props: MoneyTextProps) {
  const { selectedTradingAccount } = useAuthWithKeys(["selectedTradingAccount"]);
  return (
    <FormattedNumberText
      {...props}
      baseCurrency={selectedTradingAccount?.baseCurrency}
      decimals={2}
      showCurrencySymbol
      showNumericSymbol
    />
  );
}
