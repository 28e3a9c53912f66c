import { useState } from "react";

import { convertSize } from "../../../core/device";
import { useTheme } from "../../../core/theme/theme";
import { useTranslation } from "../../../core/language/translation";
import { CustomModal } from "../../../ui/modals/CustomModal";
import { CustomTouchableOpacity } from "../../../ui/buttons/CustomTouchableOpacity";
import { IoniconsIcon } from "../../../ui/Icon";
import { hitSlopFor } from "../../../ui/sizes";
import { EDataTestId } from "../../../ui/testIds";
import { symbolsPreferenceService } from "./symbolsPreference";
import { MarketScreenSymbolsPreferenceFilters } from "./MarketScreenSymbolsPreferenceFilters";

const ICON = 20;

/** Opens the editor in which the trader says which symbols the lists show. */
export function MarketScreenSymbolsPreference() {
  const { t } = useTranslation();
  const { theme } = useTheme();
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  return (
    <>
      <CustomTouchableOpacity
        testID={EDataTestId.SYMBOL_PREFERENCE}
        aria-label={t("Show/Hide Symbol")}
        hitSlop={hitSlopFor(convertSize(ICON))}
        onPress={() => {
          symbolsPreferenceService.resetSelectedMarketFilter();
          setIsOpen(true);
        }}
      >
        <IoniconsIcon name="filter-outline" size={ICON} color={theme.colors.text[0]} />
      </CustomTouchableOpacity>
      <CustomModal title={t("Show/Hide Symbol")} visible={isOpen} onClose={close}>
        <MarketScreenSymbolsPreferenceFilters onClose={close} onSuccess={close} />
      </CustomModal>
    </>
  );
}
