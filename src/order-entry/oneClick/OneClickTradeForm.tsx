import { useEffect } from "react";
import { View } from "react-native";

import { useCompanyIntegrationType } from "../../core/company/integration";
import { convertSize } from "../../core/device";
import { useTranslation } from "../../core/language/translation";
import { userPreferenceService } from "../../core/preferences";
import { EBuySellType, EOrderTypeLabel } from "../../model/order";
import type { SymbolDetails } from "../../model/symbol";
import { StrayTapGuard } from "../../ui/buttons/StrayTapGuard";
import { LoadingSpinner } from "../../ui/loading/LoadingSpinner";
import { createStyles } from "../../ui/styles";
import { useHasReversedSides } from "../fields/choiceFields";
import { OrderFormStepper } from "../fields/OrderFormFieldBase";
import { useVolumeInput } from "../fields/Volume";
import { newOrderService, useNewOrderWithKeys } from "../newOrder";
import { offeredSides } from "../rules/choices";
import { BuySellButtons, reportSideClick } from "../ticket/BuySellButtons";
import { TradeTextButton } from "./TradeTextButton";

function placeOrder(side: EBuySellType) {
  void newOrderService.submitOneClick(side);
  reportSideClick(side);
}

/** A size and two buttons that send a market order at once. "Trade" opens the whole ticket. */
export function OneClickTradeForm({ symbolDetails }: { symbolDetails: SymbolDetails }) {
  const styles = useStyles();
  const sides = offeredSides(symbolDetails, useHasReversedSides());
  const [firstSide = EBuySellType.BUY] = sides;
  useEffect(() => void userPreferenceService.getSwapUnitUserPreference(), []);
  return (
    // It comes up where the ticket's CANCEL was: a second tap there would change the size.
    <StrayTapGuard style={styles.bar}>
      <View style={styles.row}>
        <TradeTextButton
          isExpanded={false}
          onPress={() => newOrderService.openTicket(firstSide, EOrderTypeLabel.MARKET)}
        />
        <Progress />
      </View>
      <View style={styles.row}>
        <OneClickVolume />
        {/* One side may come to the other's place, under a finger that is on its way. */}
        <StrayTapGuard key={sides.join()} style={styles.buttons}>
          <BuySellButtons isOneClick symbolDetails={symbolDetails} onPress={placeOrder} />
        </StrayTapGuard>
      </View>
    </StrayTapGuard>
  );
}

/** Without it a press whose answer takes long looks missed, and is repeated. */
function Progress() {
  const styles = useStyles();
  const { loading } = useNewOrderWithKeys(["loading"]);
  if (!loading) return null;
  return (
    <View style={styles.progress}>
      <LoadingSpinner />
    </View>
  );
}

function OneClickVolume() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isMT5 } = useCompanyIntegrationType();
  const { label, input } = useVolumeInput(isMT5 ? t("Volume") : t("Size"));
  return (
    <View style={styles.volume}>
      <OrderFormStepper {...input} name="volume" height={46} absoluteLabel={label} />
    </View>
  );
}

const useStyles = createStyles(() => ({
  bar: { rowGap: convertSize(12) },
  row: { flexDirection: "row", columnGap: convertSize(8) },
  // Over the row, whose height so stays as it is.
  progress: {
    position: "absolute",
    top: 0,
    bottom: 0,
    end: 0,
    justifyContent: "center",
    pointerEvents: "none",
  },
  volume: { width: convertSize(154) },
  buttons: { flex: 1 },
}));
