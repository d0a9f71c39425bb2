import { Observable } from '@/core/async/observable';

/** Which row of a list is swiped open: one at most. The list's page makes it and hands it to every row. */
export class OpenRow extends Observable {
  private current: string | null = null;

  get key(): string | null {
    return this.current;
  }

  /** Closes whichever was open. */
  open(key: string | null): void {
    if (key === this.current) return;
    this.current = key;
    this.tellAll();
  }

  close(key: string): void {
    if (this.current === key) this.open(null);
  }
}
