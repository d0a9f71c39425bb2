import { Deadline } from '@/core/async/deadline';

const OPEN_MS = 2000;
const LONGEST_MS = 8000;

/**
 * Right after a viewer joins a room's group, the cloud pushes what was said before. While this window is open, everything
 * that comes counts as that. It only ever grows, up to its longest.
 */
export class JoinWindow {
  private longest: Deadline | null = null;
  private end = Deadline.at(0);

  open(ms = OPEN_MS): void {
    this.longest ??= Deadline.in(LONGEST_MS);
    if (ms > this.end.left) this.end = Deadline.in(ms);
  }

  close(): void {
    this.longest = null;
    this.end = Deadline.at(0);
  }

  get isOpen(): boolean {
    return this.longest !== null && !this.longest.isOver && !this.end.isOver;
  }
}
