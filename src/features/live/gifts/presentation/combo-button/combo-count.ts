/** How often a combo has been hit, for who shows it without being drawn again. */
export class ObservableCount {
  private now = 0;
  private readonly listeners = new Set<() => void>();

  get count(): number {
    return this.now;
  }

  set(count: number): void {
    if (count === this.now) return;
    this.now = count;
    for (const tell of [...this.listeners]) tell();
  }

  listen(tell: () => void): () => void {
    this.listeners.add(tell);
    return () => this.listeners.delete(tell);
  }
}
