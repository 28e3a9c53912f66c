import { useState } from "react";
import { View } from "react-native";

import { useCompanyDefaultCandlestickColors } from "../../core/company/company";
import { convertSize } from "../../core/device";
import { useTranslation } from "../../core/language/translation";
import { useUserPreferenceWithKeys } from "../../core/preferences";
import type { CandlestickColors } from "../../core/theme/palettes";
import { Loader } from "../../ui/loading/Loader";
import { useColorFields } from "./colorFields";
import { saveCandlestickColors } from "./saving";
import { openSettingsModal, SettingsModal, useSave } from "./SettingsModal";

export const openCandlestickColorSettingModal = () =>
  openSettingsModal(<CandlestickColorSettingModal />);

function CandlestickColorSettingModal() {
  const { t } = useTranslation();
  const defaults = useCompanyDefaultCandlestickColors();
  const preferences = useUserPreferenceWithKeys([
    "candlestickColorUserPreference",
    "loadingGetCandlestickColorUserPreference",
    "loadingUpdateUserPreference",
  ]);
  const [picked, setPicked] = useState<Partial<CandlestickColors>>({});
  const colors = {
    positive: "",
    negative: "",
    ...preferences.candlestickColorUserPreference,
    ...picked,
  };
  const field = (side: keyof CandlestickColors, label: string) => ({
    label,
    value: colors[side],
    onChange: (color: string) => setPicked({ ...picked, [side]: color }),
  });
  const { rows, picker } = useColorFields([
    field("positive", t("Positive")),
    field("negative", t("Negative")),
  ]);
  const save = useSave(saveCandlestickColors);

  return (
    <SettingsModal
      title={t("Candlestick Color Setting")}
      testID="candlestick-color-setting-modal"
      picker={picker}
      isSaving={preferences.loadingUpdateUserPreference}
      canUpdate={colors.positive !== "" && colors.negative !== ""}
      onReset={() => {
        setPicked({});
        void save(defaults, "stay");
      }}
      onUpdate={() => void save(colors, "close")}
    >
      {preferences.loadingGetCandlestickColorUserPreference ? (
        <View style={{ height: convertSize(120) }}>
          <Loader />
        </View>
      ) : (
        rows
      )}
    </SettingsModal>
  );
}
