import { useTranslation } from "../../core/language/translation";
import { ESymbolType } from "../../model/symbol";
import type { TranslationKey } from "../../translations/keys";
import { BaseTag, BaseTagText } from "../../ui/text/Tag";

/** Shorter than the names of the categories. */
const tags: Readonly<Record<ESymbolType, TranslationKey>> = {
  [ESymbolType.FOREX]: "FOREX",
  [ESymbolType.INDEX]: "INDICES",
  [ESymbolType.CRYPTO]: "CRYPTO",
  [ESymbolType.SHARES]: "SHARES",
  [ESymbolType.OTHERS]: "OTHER",
  [ESymbolType.COMMODITIES]: "CMDTY",
};

/** A type that this version of the app doesn't know shows as it came. */
export function SymbolTag({ symbolType }: { symbolType: ESymbolType }) {
  const { t } = useTranslation();
  return (
    <BaseTag>
      <BaseTagText>
        {Object.hasOwn(tags, symbolType) ? t(tags[symbolType]) : symbolType}
      </BaseTagText>
    </BaseTag>
  );
}
