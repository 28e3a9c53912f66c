import { existsSync, globSync } from "node:fs";

// Metro tries one extension after the other: it takes `index.ts` before it looks for `index.web.tsx`.
// The compiler and jest choose differently, so nothing else would notice.
test("each platform's own file has the extension of its sibling", () => {
  const twins = globSync("src/**/*.{web,native,ios,android}.{ts,tsx}");
  const hasUnlikeSibling = (twin: string) =>
    existsSync(twin.replace(/\.\w+\.tsx?$/, twin.endsWith(".tsx") ? ".ts" : ".tsx"));
  expect(twins).not.toEqual([]);
  expect(twins.filter(hasUnlikeSibling)).toEqual([]);
});
