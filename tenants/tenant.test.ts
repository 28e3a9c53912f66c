import { tenant } from "./demo/tenant.ts";
import { settingsOf } from "./tenant.ts";

test("no build tells its users to write to nobody", () => {
  const settings = { ...tenant.settings, SUPPORT_EMAIL: "" };
  expect(() => settingsOf({ ...tenant, settings })).toThrow("SUPPORT_EMAIL");
  expect(settingsOf(tenant)).toMatchObject({ SUPPORT_EMAIL: "support@example.com" });
});
