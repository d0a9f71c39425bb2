import { clock } from '@/core/async/clock';

const OPEN_MS = 2000;
const LONGEST_MS = 8000;

/**
 * Right after a viewer joins a room's group, the cloud pushes what was said before. While this window is open, everything
 * that comes counts as that. It only ever grows, up to its longest.
 */
export class JoinWindow {
  private openedAt: number | null = null;
  private until = 0;

  open(ms = OPEN_MS): void {
    this.openedAt ??= clock.now();
    this.until = Math.max(this.until, clock.now() + ms);
  }

  close(): void {
    this.openedAt = null;
    this.until = 0;
  }

  get isOpen(): boolean {
    const now = clock.now();
    return this.openedAt !== null && now - this.openedAt <= LONGEST_MS && now < this.until;
  }
}
