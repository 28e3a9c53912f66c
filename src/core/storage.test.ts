import { currentSessionNumber } from "./state/lifecycle";
import {
  EStorageKey,
  getStoredValue,
  getToken,
  loadToken,
  setStoredValue,
  setToken,
} from "./storage";

/** What anyone who holds the device can read. */
const plainStore = () => JSON.stringify(localStorage);

describe("the login token", () => {
  test("never lies in the plain store, and a logout leaves it nowhere", async () => {
    await loadToken();
    setToken("secret");
    expect(plainStore()).not.toContain("secret");
    await loadToken(); // a restart
    expect(getToken()).toBe("secret");
    setToken("");
    expect(plainStore() + JSON.stringify(sessionStorage)).not.toContain("secret");
  });

  test("moves over from where an earlier version kept it", async () => {
    localStorage.setItem("marketloom.token", JSON.stringify("old secret"));
    expect(plainStore()).toContain("old secret");
    await loadToken();
    expect(getToken()).toBe("old secret");
    expect(plainStore()).not.toContain("old secret");
  });

  test("stands for a session: a new one ends the old", () => {
    const before = currentSessionNumber();
    setToken("next");
    expect(currentSessionNumber()).toBeGreaterThan(before);
  });
});

test("stored values come back as what they were; those in another form count as never written", () => {
  setStoredValue(EStorageKey.VOLUME_MODE_PREFERENCE, 0);
  setStoredValue(EStorageKey.REMEMBER_ME, false);
  setStoredValue(EStorageKey.SHOW_ALL_SYMBOLS, { "500101": true });
  expect(getStoredValue(EStorageKey.VOLUME_MODE_PREFERENCE)).toBe(0);
  expect(getStoredValue(EStorageKey.REMEMBER_ME)).toBe(false);
  expect(getStoredValue(EStorageKey.SHOW_ALL_SYMBOLS)).toEqual({ "500101": true });

  localStorage.setItem("marketloom.VOLUME_MODE_PREFERENCE", "7");
  localStorage.setItem("marketloom.SHOW_ALL_SYMBOLS", '{"500101":"yes"}');
  expect(getStoredValue(EStorageKey.VOLUME_MODE_PREFERENCE)).toBeUndefined();
  expect(getStoredValue(EStorageKey.SHOW_ALL_SYMBOLS)).toBeUndefined();
});
