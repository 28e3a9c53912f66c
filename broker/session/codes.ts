import { z } from "zod";
import { EOTPType } from "../../src/model/session.ts";
import { refusal } from "../refusal.ts";
import type { Route } from "../routes.ts";
import { DEMO_CODE } from "../seed.ts";
import type { World } from "../world.ts";

const PAUSE = 60;
const VALID = 5 * 60_000;

const asked = z.object({
  type: z.int(),
  email: z.string().optional(),
  phoneNumber: z.string().optional(),
  countryCode: z.string().optional(),
});

/** One-time codes: each good once, for the address or number that it was asked for. */
export class Codes {
  private readonly world: World;
  private readonly sent = new Map<string, { at: number; spent: boolean }>();

  constructor(world: World) {
    this.world = world;
  }

  /** Whether the code is right; a right one is spent by it. */
  redeem(address: string, code: string): boolean {
    const sent = this.sent.get(address.toLowerCase());
    const good = sent && !sent.spent && this.world.clock.now() < sent.at + VALID;
    if (!good || code !== DEMO_CODE) return false;
    sent.spent = true;
    return true;
  }

  routes(): Route[] {
    return [
      {
        method: "POST",
        path: "/api/auth/v1/otp/verification",
        access: "open",
        answer: ({ body }) => {
          this.send(addressOf(body(asked)));
          return { timeoutInSec: PAUSE };
        },
      },
    ];
  }

  /** A stranger's address is treated alike, so that nobody finds out who is a client. */
  private send(address: string): void {
    const { clock, mail, company } = this.world;
    const now = clock.now();
    const last = this.sent.get(address);
    if (last && now < last.at + PAUSE * 1000) throw refusal("TW_1010");
    this.sent.set(address, { at: now, spent: false });
    mail.send(address, `${company.name}: your code`, `Your one-time code is ${DEMO_CODE}.`);
  }
}

function addressOf({ type, email, phoneNumber, countryCode }: z.infer<typeof asked>): string {
  if (type === EOTPType.SMS) {
    if (!phoneNumber || !countryCode) throw refusal("TW_1009");
    return `${countryCode}-${phoneNumber}`;
  }
  if (type !== EOTPType.EMAIL || !email?.includes("@")) throw refusal("TW_1004");
  return email.toLowerCase();
}
