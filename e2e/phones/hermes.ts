/**
 * Built-ins that Node and browsers have but Hermes, the phones' JavaScript engine, lacks. The
 * linter forbids them in the app. The tests in this folder run without them, which shows if a
 * library needs one.
 */
export const lackingInHermes = [
  { property: "toSorted" },
  { object: "Array", property: "fromAsync" },
  { object: "RegExp", property: "escape" },
];
