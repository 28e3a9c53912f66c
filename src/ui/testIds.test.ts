import { EDataTestId, EDataTestIdPrefix, EDataTestIdSuffix } from "./testIds";

test("an id on the screen names exactly one entry", () => {
  const ids = Object.values(EDataTestId);
  expect(new Set(ids).size).toBe(ids.length);
});

test("the order forms' composed keys name entries, by the suffix's value and not its name", () => {
  const { EDIT, TRADE } = EDataTestIdPrefix;
  const { DROPDOWN_EXPIRY, GTC, GTD, SPECIFIED_DAY, SPECIFIED_TIMESTAMP } = EDataTestIdSuffix;
  for (const form of [EDIT, TRADE]) {
    for (const expiry of [GTC, GTD, SPECIFIED_DAY, SPECIFIED_TIMESTAMP]) {
      expect(EDataTestId).toHaveProperty(`${form}_${DROPDOWN_EXPIRY}_${expiry}`);
    }
  }
});
