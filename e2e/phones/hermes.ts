/**
 * What Node and browsers have and Hermes, the phones' engine, lacks. The linter refuses it in the app,
 * and the stories run without it, which shows what libraries need.
 */
export const lackingInHermes = [
  { property: "toSorted" },
  { object: "Array", property: "fromAsync" },
  { object: "RegExp", property: "escape" },
];
