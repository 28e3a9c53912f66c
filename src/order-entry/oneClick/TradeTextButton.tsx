import { useTranslation } from "../../core/language/translation";
import { EDataTestId } from "../../ui/testIds";
import { TextButton } from "../fields/TextButton";

/** Leads from the one-click bar to the whole ticket, and back. */
export function TradeTextButton(props: { isExpanded: boolean; onPress: () => void }) {
  const { t } = useTranslation();
  return (
    <TextButton {...props} text={t("Trade")} testID={EDataTestId.TRADE_BUTTON_PRE_TRADE_DETAILS} />
  );
}
