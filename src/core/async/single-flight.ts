/** Work that must not run twice at once: a second caller of the same key joins the running flight. */
export class SingleFlight<K = string> {
  private flights = new Map<K, Promise<unknown>>();

  run<T>(key: K, work: () => Promise<T>): Promise<T> {
    const running = this.flights.get(key);
    if (running) return running as Promise<T>;
    const flight = Promise.resolve()
      .then(work)
      .finally(() => {
        if (this.flights.get(key) === flight) this.flights.delete(key);
      });
    this.flights.set(key, flight);
    return flight;
  }

  isRunning(key: K): boolean {
    return this.flights.has(key);
  }

  /** The next caller starts a new flight, although the old one may still be under way. */
  forget(key: K): void {
    this.flights.delete(key);
  }
}
