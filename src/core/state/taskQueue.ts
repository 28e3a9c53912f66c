/** Runs tasks one after another, in the order in which they came. One that fails holds up no other. */
export class TaskQueue {
  private last: Promise<unknown> = Promise.resolve();

  run<Outcome>(task: () => Promise<Outcome>): Promise<Outcome> {
    const outcome = this.last.then(task);
    this.last = outcome.catch(() => {});
    return outcome;
  }
}
