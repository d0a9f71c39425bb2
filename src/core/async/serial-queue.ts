/** Runs tasks one after another in the order in which they were added. A task that fails stops nobody but its caller. */
export class SerialQueue {
  private last: Promise<unknown> = Promise.resolve();
  private count = 0;

  add<T>(task: () => T | Promise<T>): Promise<T> {
    this.count++;
    const run = this.last.then(task).finally(() => this.count--);
    this.last = run.catch(() => {});
    return run;
  }

  /** Tasks that run or wait. */
  get size(): number {
    return this.count;
  }

  /** Ends when all that was added so far has ended. */
  async idle(): Promise<void> {
    await this.last;
  }
}
