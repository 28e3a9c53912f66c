import type { CompanyProfile } from "../src/model/company.ts";
import type { Account, User } from "./accounts.ts";
import type { Bus } from "./bus.ts";
import type { Clock } from "./clock.ts";
import type { Random } from "./random.ts";

export type Backend = "METATRADER5" | "METATRADER4" | "CENTROID";

export interface WorldSettings {
  seed: number;
  backend: Backend;
  /** "hours" keeps market hours; "always" opens every symbol around the clock. */
  market: "always" | "hours";
  /** The start-up advertisement and the feature announcements. */
  promo: boolean;
}

/** What the areas of one started broker share. Two brokers share nothing. */
export interface World {
  readonly settings: WorldSettings;
  readonly clock: Clock;
  readonly random: Random;
  readonly bus: Bus;
  /** As control has left it. */
  company: CompanyProfile;
  readonly users: Map<number, User>;
  /** By their numbers. Accounts may join at any time. */
  readonly accounts: Map<number, Account>;
}
