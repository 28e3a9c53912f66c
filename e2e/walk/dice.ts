import { createHash } from "node:crypto";

/**
 * Chance that follows from a seed. A throw depends on its step and its question and not on the throws
 * before it, so a row more or less on one screen doesn't change all the rest of a walk.
 */
export class Dice {
  step = 0;
  private readonly seed: string;

  constructor(seed: string) {
    this.seed = seed;
  }

  /** Between 0 and 1 */
  throw(question: string) {
    const hash = createHash("sha256").update(`${this.seed}/${this.step}/${question}`).digest();
    return (hash.readUInt32BE() + 0.5) / 2 ** 32;
  }

  /** One of the choices, each as often as its weight says, whatever their order. */
  pick<Choice>(
    choices: readonly Choice[],
    nameOf: (choice: Choice) => string,
    weightOf: (choice: Choice) => number = () => 1,
  ): Choice | undefined {
    return choices
      .map((choice) => ({ choice, wait: -Math.log(this.throw(nameOf(choice))) / weightOf(choice) }))
      .sort((one, other) => one.wait - other.wait)[0]?.choice;
  }
}
