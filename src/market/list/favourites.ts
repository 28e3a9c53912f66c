import { abortedError } from "../../core/api/apiError";
import { accountChanged, currentSessionNumber, sessionEnded } from "../../core/state/lifecycle";
import { watchlistAPI } from "../marketAPI";

interface Star {
  /** As the broker has it. */
  watch: boolean;
  sent: Promise<void>;
}

const stars = new Map<string, Star>();
sessionEnded.subscribe(() => stars.clear());
accountChanged.subscribe(() => stars.clear());

/**
 * Puts a symbol among the favourites, or takes it out. Taps on one symbol's star reach the broker in
 * their order. Gives how the star stands in the end, or nothing when a newer tap decides that.
 */
export async function setFavourite(symbol: string, watch: boolean): Promise<boolean | undefined> {
  const star = stars.get(symbol) ?? { watch: !watch, sent: Promise.resolve() };
  stars.set(symbol, star);
  const session = currentSessionNumber();
  const send = () => {
    // A tap that had to wait would change the next user's favourites.
    if (session !== currentSessionNumber()) throw abortedError();
    return watch ? watchlistAPI.add({ symbol }) : watchlistAPI.delete({ symbol });
  };
  const sent = star.sent.then(send).then(
    () => {
      star.watch = watch;
    },
    () => {},
  );
  star.sent = sent;
  await sent;
  if (star.sent !== sent) return undefined;
  if (stars.get(symbol) === star) stars.delete(symbol);
  return star.watch;
}
