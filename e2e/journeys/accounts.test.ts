import assert from "node:assert/strict";
import { DEMO_PASSWORD } from "../../broker/seed.ts";
import { journey, type Phone, openBrowserForFile } from "../phone.ts";

openBrowserForFile();

const signIn = async ({ page, see, tap }: Phone) => {
  await page.goto("/");
  await see("login-user-id").fill("trader@example.com");
  await see("login-password").fill(DEMO_PASSWORD);
  await tap("login-submit");
  await see("side-bar-option-home").waitFor();
};

const balance = ({ see }: Phone) => see("available-balance-amount");

journey("a trader stays signed in over a reload, and is gone after a logout", async (phone) => {
  const { page, see, tap, picture } = phone;
  await signIn(phone);
  await balance(phone).getByText("$10,000.00").waitFor();
  await picture("accounts-home");
  await page.reload();
  await balance(phone).getByText("$10,000.00").waitFor();

  await tap("account-selector");
  await picture("accounts-settings");
  await tap("account-logout");
  await see("login-submit").waitFor();
  await page.reload();
  await see("login-submit").waitFor();
});

journey("after a switch no figure of the old account meets the new one", async (phone) => {
  const { page, broker, tap, picture } = phone;
  await signIn(phone);
  // Asked for under the dollar account, answered when the euro account is shown.
  await broker.control("fail", { path: "/api/user/v1/account", method: "GET", delay: 4000 });
  await tap("available-balance-dropdown");
  await page.getByText("Free Margin").waitFor();
  await page.getByLabel("Close").filter({ visible: true }).first().tap();

  await tap("account-selector");
  await page.getByText("Switch Account").filter({ visible: true }).tap();
  await page.getByText("500102").waitFor();
  await picture("accounts-list");
  await page.getByText("500102").tap();
  await page.getByText("Account switched").waitFor();
  await tap("notification-box-close");
  const shown = await balance(phone).textContent();
  assert.match(shown ?? "", /^€/);
  await page.waitForTimeout(4000);
  assert.equal(await balance(phone).textContent(), shown);
});

journey("a balance that moves shows at once, also after an outage", async (phone) => {
  const { broker } = phone;
  await signIn(phone);
  const pay = (amount: number) =>
    broker.control("ledger", { accountNumber: 500101, type: "DEPOSIT", amount });
  await pay(500);
  await balance(phone).getByText("$10,500.00").waitFor();
  await broker.control("sockets", { drop: "CUT" });
  await pay(250);
  await balance(phone).getByText("$10,750.00").waitFor();
});
