import { isRecord } from "../model/record";
import type {
  AccountMessage,
  ChartMessage,
  PublicMessage,
  SymbolMessage,
  UserMessage,
} from "../model/topic";

/**
 * What a topic brings is checked here, once. A figure in another form, such as a text, would pass as
 * a price until it's on screen; a message with one isn't a message.
 */
type Figures = Record<string, unknown>;

const isFigure = (value: unknown) =>
  value == null || (typeof value === "number" && Number.isFinite(value));

const hasFigures = (data: unknown, names: readonly string[]): data is Figures =>
  isRecord(data) && names.every((name) => isFigure(data[name]));

const isTyped = (message: unknown): message is { M: string; D?: unknown } =>
  isRecord(message) && typeof message["M"] === "string";

export const isSymbolMessage = (message: unknown): message is SymbolMessage =>
  isTyped(message) &&
  message.M === "LIVE" &&
  hasFigures(message.D, ["A", "B", "L", "H", "T"]) &&
  typeof message.D["S"] === "string";

const BAR = ["O", "H", "L", "C", "A", "T"];

export const isChartMessage = (message: unknown): message is ChartMessage =>
  isTyped(message) &&
  (message.M === "MOVE" || (message.M === "PATCH" && hasFigures(message.D, BAR)));

const BALANCE = ["E", "M", "B", "PL", "FM", "ML", "MC", "MSO", "N", "CM", "S", "AW", "CD"];

export function isAccountMessage(message: unknown): message is AccountMessage {
  if (!isTyped(message) || !isRecord(message.D)) return false;
  if (message.M === "BALANCE") return hasFigures(message.D, BALANCE);
  if (message.M === "ORDER") return hasFigures(message.D, ["C", "T"]);
  return message.M === "NOTIFICATION" || message.M === "ONE_CLICK";
}

export const isPublicMessage = (message: unknown): message is PublicMessage =>
  isTyped(message) && (message.M === "NOTIFICATION" || message.M === "ONE_CLICK");

export const isUserMessage = (message: unknown): message is UserMessage =>
  isTyped(message) && message.M === "NOTIFICATION";
