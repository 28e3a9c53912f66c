import { ApiError } from "../../core/api/apiError";
import { messageOf } from "../../core/api/responseCodes";
import { changeToAccountLanguage } from "../../core/company/companyLanguage";
import { getLanguage } from "../../core/language/language";
import { sessionEnded } from "../../core/state/lifecycle";
import { EStorageKey, getStoredValue, removeStoredValue, setStoredValue } from "../../core/storage";
import { languageAPI } from "../authAPI";

/** Stored, because a change to or from Arabic restarts the app whether the broker was told or not. */
const isUnsent = () => getStoredValue(EStorageKey.LANGUAGE_UNSENT) ?? false;

/**
 * The broker keeps the user's language, and the app takes it from every reading of the accounts. A
 * choice made on this device is newer than any reading that was asked for before the broker knew it.
 */
export class AccountLanguage {
  private readonly stamp: () => number;
  private sentAt = 0;
  /** One request at a time: the broker keeps the one that arrives last. */
  private lastRequest: Promise<void> = Promise.resolve();

  /** `stamp` is the counter that the readings of the accounts take their `askedAt` from. */
  constructor(stamp: () => number) {
    this.stamp = stamp;
    sessionEnded.subscribe(() => this.releaseChoice());
  }

  /** From now on the app's language holds over the account's, until `send` has succeeded. */
  holdChoice() {
    setStoredValue(EStorageKey.LANGUAGE_UNSENT, true);
  }

  releaseChoice() {
    removeStoredValue(EStorageKey.LANGUAGE_UNSENT);
  }

  follow(language: string | undefined, askedAt: number) {
    if (isUnsent()) void this.send();
    else if (askedAt > this.sentAt) void changeToAccountLanguage(language);
  }

  send(onError?: (message: string) => void) {
    this.lastRequest = this.lastRequest
      .then(() => this.request())
      .catch((error: unknown) => {
        if (!(error instanceof ApiError && error.isAborted)) onError?.(messageOf(error));
      });
    return this.lastRequest;
  }

  private async request() {
    if (!isUnsent()) return;
    const language = getLanguage();
    await languageAPI.updateLanguage();
    this.sentAt = this.stamp();
    if (language === getLanguage()) this.releaseChoice();
  }
}
