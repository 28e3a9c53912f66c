import { companyService } from "../core/company";
import { getToken } from "../core/storage";
import { control, requestsUnder } from "../../scripts/jest/broker";
import { authService } from "./auth";
import { unsubscribeFromFCMTopics } from "./pushTopics";

const password = "Trade-Demo-2026";
const context = () => authService.context;

const signIn = (userId = "trader@example.com") =>
  authService.login({ userId, password, deviceId: "test" });

beforeAll(async () => {
  await companyService.init();
  await authService.init("ANDROID_APP");
});

afterEach(async () => {
  await authService.logout();
  await unsubscribeFromFCMTopics();
});

test("a trader signs in", async () => {
  expect(await signIn()).toEqual({ success: true, message: "Success" });
  expect(context()).toMatchObject({ authenticated: true, loading: false });
  expect(context().selectedTradingAccount?.accountNumber).toBe(500101);
  await control("ledger", { accountNumber: 500101, type: "DEPOSIT", amount: 5 });
  console.log(getToken().length, await requestsUnder("/api/user"));
});
