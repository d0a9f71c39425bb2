import { Observable } from '@/core/async/observable';
import type { MvOverlayEntry } from './mv-overlay-entry';

/** What the queues have on the screen right now, at most one entry of each, the newest last. */
class ShownOverlays extends Observable {
  entries: readonly MvOverlayEntry[] = [];

  add(entry: MvOverlayEntry): void {
    this.change([...this.entries, entry]);
  }

  remove(gone: MvOverlayEntry): void {
    this.change(this.entries.filter((entry) => entry !== gone));
  }

  private change(entries: readonly MvOverlayEntry[]): void {
    this.entries = entries;
    this.tellAll();
  }
}

export const shownOverlays = new ShownOverlays();
