import type { ZodType } from "zod";

import type { Account, User } from "./accounts.ts";
import type { RefusalCode } from "./refusal.ts";
import type { Session } from "./session/sessions.ts";

export interface OpenRequest {
  /** The query by its schema, or a refusal that names the wrong field. Lists come as one text. */
  query<T>(schema: ZodType<T>): T;
  /** The body by its schema, in the same way. Fields that the schema doesn't name are ignored. */
  body<T>(schema: ZodType<T>): T;
  /** As the caller reached the broker, for addresses in replies: "http://127.0.0.1:8790". */
  origin: string;
  /** The caller's address. */
  ip: string;
  /** The language of the `lang` cookie; undefined when it is missing or unknown. */
  language: string | undefined;
}

export interface UserRequest extends OpenRequest {
  session: Session;
  user: User;
}

export interface AccountRequest extends UserRequest {
  /** The one that the token works on. Another's data counts as unknown. */
  account: Account;
}

/** A "yes" with more to say than "200". */
export class Remark {
  readonly code: RefusalCode;
  readonly result: unknown;

  constructor(code: RefusalCode, result: unknown) {
    this.code = code;
    this.result = result;
  }
}

interface Address {
  method: "GET" | "POST" | "PUT" | "PATCH" | "DELETE";
  path: string;
}

/**
 * One request of the REST interface. What `answer` returns becomes `result`, with the code "200"
 * unless it's a `Remark`; it refuses by throwing a `Refusal`. "user" needs a token, "account" also a
 * trading account ("A_1002" without).
 */
export type Route = Address &
  (
    | { access: "open"; answer: (request: OpenRequest) => unknown }
    | { access: "user"; answer: (request: UserRequest) => unknown }
    | { access: "account"; answer: (request: AccountRequest) => unknown }
  );
