import { onDemand } from "../../ui/loading/onDemand";

export const TradeScreenSymbol = onDemand(
  async () => (await import("./TradeScreenSymbol")).TradeScreenSymbol,
);

export const ConfirmationScreen = onDemand(
  async () =>
    (await import("../../order-entry/confirmation/OneClickConfirmation")).OneClickConfirmation,
);

export const EditOrderScreen = onDemand(
  async () => (await import("../../order-entry/editing/EditOrderScreen")).EditOrderScreen,
);

export const OneClickTermsScreen = onDemand(
  async () =>
    (await import("../../order-entry/oneClick/AccountOneClickTermsAndConditions"))
      .AccountOneClickTermsAndConditions,
);
