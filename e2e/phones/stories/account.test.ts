import { DEMO_PASSWORD } from "../../../broker/seed.ts";
import { story, until } from "../story";

story("a trader looks at Assets, goes through Settings and links accounts", async (phone) => {
  const { broker, gone, see, tap, type } = phone;
  const back = () => tap("navigation-back-button");
  await broker.control("company", { loginConfigList: ["METATRADER5_LIVE"] });
  await phone.signIn("500102");

  await tap("side-bar-option-assets");
  await see("€100.00");
  const portfolio = await until(async () => {
    const page = await phone.webPage();
    expect(page.address).toContain("assetsStatistic%5Bcurrency%5D=EUR");
    return page;
  });
  expect(portfolio.received()).toContainEqual({ type: "TOKEN", data: expect.any(String) });
  expect(portfolio.headers).toEqual({
    Cookie: `lang=en_GB:domain=${new URL(portfolio.address).origin}/chart:path=/;`,
  });

  await tap("setting-button");
  await tap("setting-option-appearance");
  await tap("Dark");
  await back();
  await tap("setting-option-language");
  await see("Español");
  await back();
  await tap("setting-option-about");
  await see("Environment");
  await back();
  await tap("setting-option-help-support");
  await tap("Contact Information");
  await see("WhatsApp");
  await tap("Close");
  await gone("WhatsApp");
  await back();

  await tap("Link and Switch Live Account");
  await tap("Total Balance");
  await tap("Live Account");
  await type("Account ID", "500201");
  await type("Password", DEMO_PASSWORD);
  await tap("CONFIRM");
  await see("Successfully Linked");
  await tap("OK");
  await see(/^500201/);

  await tap(/^500101/);
  await tap("CONFIRM");
  await see("Please re-enter your password");
  await type("Password", DEMO_PASSWORD);
  await tap("CONFIRM");
  await see("Account switched");
  await tap("OK");
  await tap("side-bar-option-assets");
  await see("$10,000.00");
  await see("My Trades");
  await see("EURUSD");
});
