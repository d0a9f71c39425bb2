/** An object that says when it has changed, to whoever listens just then. Its `listen` fits `useSyncExternalStore`. */
export abstract class Observable {
  private readonly listeners = new Set<() => void>();

  /** Until the answered function is called. */
  readonly listen = (tell: () => void): (() => void) => {
    this.listeners.add(tell);
    return () => this.listeners.delete(tell);
  };

  protected tellAll(): void {
    for (const tell of [...this.listeners]) tell();
  }
}
