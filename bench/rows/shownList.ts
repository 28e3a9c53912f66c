import type { SymbolMessage } from "../../src/model/topic";
import type { Receiver } from "./market";

/** One way to show the symbols, with the latest price of each. */
export interface ShownList {
  /** Into an empty element. Gives what takes it away. */
  show(place: HTMLElement): () => void;
  /** Where its prices come in. */
  receive: Receiver;
  /** Its feed, if that isn't the whole market's. */
  messages?: readonly SymbolMessage[];
}
