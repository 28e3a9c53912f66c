import { randomInt } from "node:crypto";
import { z } from "zod";

import { BigNumber } from "../../src/model/number.ts";
import type { Account, User } from "../accounts.ts";
import type { Books } from "../books.ts";
import { standardAccount } from "../seed.ts";
import type { World } from "../world.ts";

const FIRST_NUMBERS = { LIVE: 500_401, DEMO: 500_903 };
const PASSWORD_LENGTH = 12;
/** Without the characters that are mistaken for each other. */
const CHARACTER_KINDS = [
  "abcdefghijkmnpqrstuvwxyz",
  "ABCDEFGHJKLMNPQRSTUVWXYZ",
  "23456789",
  "!@#$%",
];

export const emailAddress = z
  .string()
  .max(254)
  .regex(/^[^@\s]+@[^@\s.]+(\.[^@\s.]+)+$/);

/** Has characters of every kind. No seed repeats it. */
export function randomPassword(): string {
  const anyOf = (characters: string) => characters.charAt(randomInt(characters.length));
  const password = Array.from({ length: PASSWORD_LENGTH - CHARACTER_KINDS.length }, () =>
    anyOf(CHARACTER_KINDS.join("")),
  );
  for (const kind of CHARACTER_KINDS) password.splice(randomInt(password.length), 0, anyOf(kind));
  return password.join("");
}

/** Without an address and a password, it is the user of one account that signs in directly. */
export function createUser(world: World, details: Pick<User, "name"> & Partial<User>): User {
  const id = Math.max(...world.users.keys()) + 1;
  const user = { password: randomPassword(), ...details, id, accounts: [] };
  world.users.set(id, user);
  return user;
}

/** In dollars, under the next free number of its kind, and empty. */
export function openAccount(world: World, user: User, kind: "LIVE" | "DEMO", name = user.name) {
  let number = FIRST_NUMBERS[kind];
  while (world.accounts.has(number)) number += 1;
  const account: Account = {
    ...standardAccount(number, user.id, name, kind, "USD", 100),
    password: randomPassword(),
    investorPassword: randomPassword(),
  };
  world.accounts.set(number, account);
  user.accounts.push(number);
  return account;
}

interface DemoOrder {
  name: string;
  deposit: number;
  /** Without one, the account stands alone. */
  user?: User;
}

export function openDemoAccount(world: World, books: Books, { name, deposit, user }: DemoOrder) {
  const account = openAccount(world, user ?? createUser(world, { name }), "DEMO", name);
  books.book(account, "DEPOSIT", new BigNumber(deposit));
  return account;
}

export function mailCredentials(world: World, to: string, account: Account): void {
  world.mail.send(
    to,
    `${world.company.name}: your demo account`,
    [
      `Login: ${account.number}`,
      `Password: ${account.password}`,
      `View only password: ${account.investorPassword}`,
    ].join("\n"),
  );
}
