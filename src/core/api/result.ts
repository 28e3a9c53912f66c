import { t } from "../language/translation";
import { ApiError } from "./apiError";
import type { ApiResponse } from "./request";
import { messageOf } from "./responseCodes";

export interface Success<Data = undefined> {
  success: true;
  /** The text to show; empty where there is nothing to say. */
  message: string;
  data?: Data;
  /** The back end's code, where it tells more than that all went well. */
  code?: string;
}

export interface Failure {
  success: false;
  /** The text to show */
  message: string;
  /** The back end's code of the refusal. Go by this, never by the text. */
  code?: string;
  /** The failed request, if one was made. */
  error?: ApiError;
}

/** How every action of a service ends. */
export type Result<Data = undefined> = Success<Data> | Failure;

export const succeeded = <Data = undefined>(message = "", data?: Data): Success<Data> => ({
  success: true,
  message,
  data,
});

/** A failure that the app finds by itself. */
export const failed = (message: string, code?: string): Failure => ({
  success: false,
  message,
  code,
});

/** From whatever a request rejected with. */
export const failureOf = (error: unknown): Failure =>
  error instanceof ApiError
    ? { ...failed(messageOf(error), error.code), error }
    : failed(messageOf(error));

/** Never rejects. `data` is the reply's `result`. */
export const resultOf = <Data>(
  request: Promise<ApiResponse<Data>>,
  successMessage?: string,
): Promise<Result<Data>> =>
  request.then(({ code, result }) => ({ ...succeeded(successMessage, result), code }), failureOf);

/** For a request that is worth nothing without its `result`: a reply that lacks it is a failure. */
export const withData = <Data>(result: Result<Data>): Result<Data> =>
  result.success && !result.data ? failed(t("Unexpected error")) : result;
