/** One language's texts by their English ones. */
export type TranslationTable = ReadonlyMap<string, string>;

type TextsModule = { default: Readonly<Record<string, string>> };

/** English needs no table: its texts are the keys. Every other language comes when it is chosen. */
const languages = new Map<string, () => Promise<TextsModule>>([
  ["ar_AE", () => import("./ar_AE")],
  ["es_ES", () => import("./es_ES")],
  ["id_ID", () => import("./id_ID")],
  ["ja_JP", () => import("./ja_JP")],
  ["ko_KR", () => import("./ko_KR")],
  ["ms_MY", () => import("./ms_MY")],
  ["pt_BR", () => import("./pt_BR")],
  ["th_TH", () => import("./th_TH")],
  ["vi_VN", () => import("./vi_VN")],
  ["zh_CN", () => import("./zh_CN")],
  ["zh_TW", () => import("./zh_TW")],
]);

/** Five texts name the broker's support address, in the key as in every translation. */
const tableFrom = (texts: Iterable<readonly [string, string]>, supportAddress: string) => {
  const withAddress = (text: string) => text.replaceAll("%SUPPORT_EMAIL%", () => supportAddress);
  return new Map(Array.from(texts, ([key, text]) => [withAddress(key), withAddress(text)]));
};

/** A language that has no table is shown in English. Rejects if the texts can't be fetched. */
export const loadTable = async (
  language: string,
  supportAddress: string,
): Promise<TranslationTable> => {
  const load = languages.get(language);
  if (!load) return new Map();
  const { default: texts } = await load();
  return tableFrom(Object.entries(texts), supportAddress);
};
