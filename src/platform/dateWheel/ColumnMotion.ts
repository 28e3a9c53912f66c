/** Milliseconds without movement after which a column stands still. */
const STANDS_STILL_AFTER = 150;

/**
 * Keeps a column and the reading together. While a hand turns the column the reading follows; once it
 * stands still at a row that can't be picked, it goes back to the reading by itself.
 */
export class ColumnMotion {
  private shown: number;
  private wanted: number;
  private isHeld = false;
  private isGoingBack = false;
  private stillness: ReturnType<typeof setTimeout> | undefined;
  private scrollTo: (row: number) => void = () => undefined;

  constructor(row: number) {
    this.shown = row;
    this.wanted = row;
  }

  start(scrollTo: (row: number) => void) {
    this.scrollTo = scrollTo;
  }

  /** The reading stands at this row now. */
  follow(row: number) {
    this.wanted = row;
    if (this.stillness === undefined) this.goToReading();
  }

  hold(isHeld: boolean) {
    this.isHeld = isHeld;
    this.isGoingBack = false;
    this.waitForStillness();
  }

  /** Whether a hand has turned the column to another row than before. */
  pass(row: number) {
    this.waitForStillness();
    if (this.isGoingBack || row === this.shown) return false;
    this.shown = row;
    return true;
  }

  stop() {
    clearTimeout(this.stillness);
    this.stillness = undefined;
  }

  private waitForStillness() {
    clearTimeout(this.stillness);
    this.stillness = setTimeout(() => {
      if (this.isHeld) return;
      this.stillness = undefined;
      this.isGoingBack = false;
      this.goToReading();
    }, STANDS_STILL_AFTER);
  }

  private goToReading() {
    if (this.shown === this.wanted) return;
    this.shown = this.wanted;
    this.isGoingBack = true;
    this.scrollTo(this.wanted);
    this.waitForStillness();
  }
}
