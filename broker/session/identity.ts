import type { Account, User } from "../accounts.ts";
import { notFound } from "../refusal.ts";
import type { World } from "../world.ts";

/** Who a company login names: e-mail address or user name, in any letter case. */
export function userNamed(world: World, name: string): User | undefined {
  const wanted = name.toLowerCase();
  return [...world.users.values()].find(
    (user) => user.email?.toLowerCase() === wanted || user.userName?.toLowerCase() === wanted,
  );
}

export function userWithPhone(world: World, phone: string): User | undefined {
  return [...world.users.values()].find((user) => user.phone === phone);
}

export interface Login {
  user: User;
  /** Set when the account signs in directly, by its number. */
  account?: Account;
}

/** For control: an account's number, or a user's e-mail address or name. */
export function findLogin(world: World, login: string | number): Login {
  const account = world.accounts.get(Number(login));
  const user = account ? world.users.get(account.userId) : userNamed(world, String(login));
  if (!user) throw notFound();
  return account ? { user, account } : { user };
}

/** Names a login for its lock and its passwords. */
export const loginKey = ({ user, account }: Login) =>
  account ? `account ${account.number}` : `user ${user.id}`;
