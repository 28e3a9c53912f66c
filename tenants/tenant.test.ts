import { tenant } from "./demo/tenant.ts";
import { kitsOf, settingsOf } from "./tenant.ts";
import type { Tenant } from "./tenant.ts";

test("no build tells its users to write to nobody", () => {
  const settings = { ...tenant.settings, SUPPORT_EMAIL: "" };
  expect(() => settingsOf({ ...tenant, settings })).toThrow("SUPPORT_EMAIL");
  expect(settingsOf(tenant)).toMatchObject({ SUPPORT_EMAIL: "support@example.com" });
});

const tokens = { appToken: "app", registrationToken: "abc123" };

test.each<Tenant["kits"]>([
  { appsflyer: { key: "key", appId: "1" } },
  { adjust: { android: tokens, ios: tokens } },
  { facebook: { appId: "1", clientToken: "token" } },
])("no build tells advertisers of its users without asking them: %j", (kits) => {
  expect(() => kitsOf({ ...tenant, kits })).toThrow("trackingConsent");
  const trackingConsent = { reason: "To know which advertisement brought you here." };
  expect(kitsOf({ ...tenant, kits: { ...kits, trackingConsent } })).toHaveLength(2);
});
