import { companyService } from "../../core/company/company";
import { DEMO_LOGINS, ELoginAs } from "../../model/session";
import { login, metatrader4AuthAPI, metatrader5AuthAPI, multiServerAuthAPI } from "../authAPI";
import type { LoginRequest } from "../authAPI";
import { accountNumberOf } from "./loginKinds";

/** The logins by account number go to the server that the account is on. */
function accountLoginsOf(loginAs: ELoginAs) {
  if (companyService.context.company?.multiServerEnabled) return multiServerAuthAPI;
  if (loginAs === ELoginAs.MT4_LIVE || loginAs === ELoginAs.MT4_DEMO) return metatrader4AuthAPI;
  if (loginAs === ELoginAs.MT5_LIVE || loginAs === ELoginAs.MT5_DEMO) return metatrader5AuthAPI;
  // Offered both versions, the user needn't know which one the account is on; the broker runs one.
  return companyService.isMT5 ? metatrader5AuthAPI : metatrader4AuthAPI;
}

/** The request that fits the kind of login; none if the account number isn't one. */
export function getLoginResult(loginAs: ELoginAs, values: LoginRequest & { userId: string }) {
  if (loginAs === ELoginAs.LIVE) return login(values);

  const { loginType: _, ...request } = values;
  const userId = accountNumberOf(values.userId);
  if (userId === undefined) return undefined;
  const { demoLogin, liveLogin } = accountLoginsOf(loginAs);
  const send = DEMO_LOGINS.includes(loginAs) ? demoLogin : liveLogin;
  return send({ ...request, userId });
}
