import assert from "node:assert/strict";
import { journey, openBrowserForFile, type Phone } from "../phone.ts";

openBrowserForFile();

/** Texts of whatever reaches beyond the screen's sides, but for what scrolls there. */
const beyondSides = ({ page }: Phone) =>
  page.evaluate(() => {
    const reachesOut = (element: Element) => {
      const { left, right } = element.getBoundingClientRect();
      return left < -1 || right > innerWidth + 1;
    };
    const isCutOff = (element: Element) => {
      let holder = element.parentElement;
      while (holder && (getComputedStyle(holder).overflowX === "visible" || reachesOut(holder))) {
        holder = holder.parentElement;
      }
      return holder !== null;
    };
    return [...document.querySelectorAll("body *")]
      .filter((element) => reachesOut(element) && !isCutOff(element))
      .map(({ textContent }) => textContent);
  });

journey(
  "every widget fits narrow and wide phones, in both schemes and directions",
  async (phone) => {
    const { page, read, picture } = phone;
    await page.goto("/#gallery");
    for (const [width, scheme, language] of [
      [320, "Light", "Español"],
      [430, "Dark", "English"],
      [320, "Dark", "العربية"],
      [430, "Light", "العربية"],
    ] as const) {
      const isArabic = language === "العربية";
      await page.setViewportSize({ width, height: 4600 });
      await read(scheme).tap();
      await read(language).tap();
      await page.locator(`html[dir=${isArabic ? "rtl" : "ltr"}]`).waitFor();
      await picture(`gallery-${width}-${scheme}-${isArabic ? "rtl" : "ltr"}`);
      assert.deepEqual(await beyondSides(phone), []);
    }
  },
  { screen: { deviceScaleFactor: 1 } },
);

journey(
  "in Arabic the app reads from right to left, and a reload signs nobody out",
  async (phone) => {
    const { page, read, see, tap, picture } = phone;
    await page.goto("/");
    await tap("language-dropdown");
    await read("Arabic").tap();
    await read("كلمة المرور").waitFor();
    await phone.signIn();
    await page.reload();
    await see("available-balance-amount").getByText("$10,000.00").waitFor();
    await picture("arabic-home");
    const left = async (testId: string) => (await see(testId).boundingBox())?.x ?? NaN;
    assert.ok((await left("account-selector")) > (await left("notification-selector")));
    assert.deepEqual(await beyondSides(phone), []);
  },
);
