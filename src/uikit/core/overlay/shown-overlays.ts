import type { MvOverlayEntry } from './mv-overlay-entry';

/** What the queues have on the screen right now, at most one entry of each, the newest last. */
class ShownOverlays {
  entries: readonly MvOverlayEntry[] = [];
  private readonly listeners = new Set<() => void>();

  readonly listen = (tell: () => void): (() => void) => {
    this.listeners.add(tell);
    return () => this.listeners.delete(tell);
  };

  add(entry: MvOverlayEntry): void {
    this.change([...this.entries, entry]);
  }

  remove(gone: MvOverlayEntry): void {
    this.change(this.entries.filter((entry) => entry !== gone));
  }

  private change(entries: readonly MvOverlayEntry[]): void {
    this.entries = entries;
    for (const tell of [...this.listeners]) tell();
  }
}

export const shownOverlays = new ShownOverlays();
