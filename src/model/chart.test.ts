import { getInteractablePeriods } from "./chart";

test("a back end that this version doesn't know has the periods that all of them have", () => {
  const unknown = JSON.parse('"NOVELTY"');
  expect(getInteractablePeriods(unknown)).toEqual(getInteractablePeriods("METATRADER4"));
});
