/** Which row of a list is swiped open: one at most. The list's page makes it and hands it to every row. */
export class OpenRow {
  private current: string | null = null;
  private readonly listeners = new Set<() => void>();

  get key(): string | null {
    return this.current;
  }

  /** Closes whichever was open. */
  open(key: string | null): void {
    if (key === this.current) return;
    this.current = key;
    for (const tell of [...this.listeners]) tell();
  }

  close(key: string): void {
    if (this.current === key) this.open(null);
  }

  readonly listen = (tell: () => void): (() => void) => {
    this.listeners.add(tell);
    return () => this.listeners.delete(tell);
  };
}
