import { createContext, use } from "react";

import { mixpanelAnalysisService } from "../../analytics/analytics";
import type { EAdjustAction, EOrderFieldAction } from "../../analytics/eventNames";
import { EMPModalType } from "../../analytics/vocabulary";
import { useService } from "../../core/state/service";
import { newOrderService } from "../newOrder";
import type { OrderFormContext, OrderForm } from "../orderForm";

/** Whose form the fields below belong to. The edit screen provides its own service. */
export const OrderFormProvider = createContext<OrderForm>(newOrderService);

export const useOrderFormService = () => use(OrderFormProvider);

/** Renders again only when what `select` takes has changed, so a tick passes most fields by. */
export const useOrderForm = <Selection>(select: (form: OrderFormContext) => Selection) =>
  useService(useOrderFormService(), select);

/** What every report about a field carries. */
export const reportedForm = ({ context, isEdit }: OrderForm) => ({
  symbol: context.symbolDetails?.symbol,
  modalType: isEdit ? EMPModalType.EDIT_MODAL : EMPModalType.OPW,
});

export const reportFieldClick = (service: OrderForm, action: EOrderFieldAction) =>
  mixpanelAnalysisService.order.orderFieldClick({ ...reportedForm(service), action });

export interface StepperActions {
  focus: EOrderFieldAction;
  increase: EAdjustAction;
  decrease: EAdjustAction;
}

/** A stepper's focus, plus and minus, each reported before it acts. */
export function stepperHandlers(
  service: OrderForm,
  actions: StepperActions,
  adjust: (isIncrease: boolean) => void,
) {
  const step = (action: EAdjustAction, isIncrease: boolean) => () => {
    mixpanelAnalysisService.order.increaseDecrease({ ...reportedForm(service), action });
    adjust(isIncrease);
  };
  return {
    onFocus: () => reportFieldClick(service, actions.focus),
    onIncrease: step(actions.increase, true),
    onDecrease: step(actions.decrease, false),
  };
}

/** The market's price at this moment, by which a field tells how a price was typed. 0 where it has none. */
export const marketPriceOf = ({ context: { symbolDetails } }: OrderForm) =>
  symbolDetails?.bid || symbolDetails?.ask || 0;
