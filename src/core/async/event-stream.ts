/** Something that happens again and again, told to whoever listens just then. */
export class EventStream<T> {
  private readonly listeners = new Set<(event: T) => void>();

  /** Until the answered function is called. */
  listen(tell: (event: T) => void): () => void {
    const listener = (event: T) => tell(event);
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }

  emit(event: T): void {
    for (const tell of [...this.listeners]) tell(event);
  }
}
