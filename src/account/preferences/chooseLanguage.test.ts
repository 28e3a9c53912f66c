import { holdAnswer } from "../../../scripts/jest/answers";
import { control } from "../../../scripts/jest/broker";
import { changeLanguage, getLanguage } from "../../core/language/language";
import { authService } from "../../session/auth";
import { languageAPI } from "../../session/authAPI";
import { endSession, startSession } from "../../session/testSession";
import { languageChosen } from "../events";
import { chooseLanguage } from "./chooseLanguage";

const ACCOUNTS = "/api/user/v1/account";
const LANGUAGE = "/api/user/v1/language/platform";

const refuseTheLanguage = () => control("fail", { path: LANGUAGE, status: 500, code: "500" });

/** The account's language and the app's, after the accounts were read again. */
async function languagesAfterReading() {
  await authService.refetch();
  return [authService.context.selectedTradingAccount?.language, getLanguage()];
}

beforeEach(async () => {
  await startSession();
  await chooseLanguage("es_ES");
});
afterEach(endSession);

test("a chosen language holds when the accounts are read again", async () => {
  const chosen = jest.fn();
  languageChosen.subscribe(chosen);
  await chooseLanguage("ja_JP");
  expect(await languagesAfterReading()).toEqual(["ja_JP", "ja_JP"]);
  expect(chosen).toHaveBeenCalledTimes(1);
});

test.each(["during", "after"])(
  "older accounts that arrive %s the change undo nothing",
  async (when) => {
    const accounts = holdAnswer(ACCOUNTS);
    void authService.refetch();
    await accounts.answered;
    const change = chooseLanguage("ja_JP");
    if (when === "after") await change;
    await accounts.release();
    await change;
    expect(getLanguage()).toBe("ja_JP");
    expect(await languagesAfterReading()).toEqual(["ja_JP", "ja_JP"]);
  },
);

test("a language that the broker has missed stays, and the broker is told again", async () => {
  await refuseTheLanguage();
  await chooseLanguage("ja_JP");
  const toldAgain = holdAnswer(LANGUAGE);
  expect(await languagesAfterReading()).toEqual(["es_ES", "ja_JP"]);
  await toldAgain.release();
  expect(await languagesAfterReading()).toEqual(["ja_JP", "ja_JP"]);
});

test("a language chosen later on another device is followed", async () => {
  await changeLanguage({ language: "ko_KR" });
  await languageAPI.updateLanguage();
  await changeLanguage({ language: "es_ES" });
  expect(await languagesAfterReading()).toEqual(["ko_KR", "ko_KR"]);
});

test("the next login gets its account's language, whatever the broker has missed", async () => {
  await refuseTheLanguage();
  await chooseLanguage("ja_JP");
  await endSession();
  await startSession();
  expect(await languagesAfterReading()).toEqual(["es_ES", "es_ES"]);
});
