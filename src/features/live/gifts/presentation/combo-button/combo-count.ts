import { Observable } from '@/core/async/observable';

/** How often a combo has been hit, for who shows it without being drawn again. */
export class ObservableCount extends Observable {
  private now = 0;

  get count(): number {
    return this.now;
  }

  set(count: number): void {
    if (count === this.now) return;
    this.now = count;
    this.tellAll();
  }
}
