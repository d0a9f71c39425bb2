import { freshReadings } from '@/core/async/fresh-readings';

/** Tells how far the user has read a conversation, for a burst of messages once or twice. */
export class ReadMark {
  private upTo = 0;
  private isDoubtful = false;
  private isSeen = true;
  private isWaiting = false;
  private readonly tell: () => Promise<void>;

  constructor(markRead: (seq: number) => Promise<void>) {
    this.tell = freshReadings(() => markRead(this.upTo));
  }

  moveTo(seq: number): void {
    if (seq < this.upTo || (seq === this.upTo && !this.isDoubtful)) return;
    this.upTo = seq;
    this.isDoubtful = false;
    this.isWaiting = true;
    this.tellIfSeen();
  }

  /** What comes while nobody looks is read when somebody does. */
  look(isSeen: boolean): void {
    this.isSeen = isSeen;
    this.tellIfSeen();
  }

  /** What was told without a connection has reached nobody. It is told again with the next reading. */
  doubt(): void {
    this.isDoubtful = this.upTo > 0;
  }

  private tellIfSeen(): void {
    if (!this.isSeen || !this.isWaiting) return;
    this.isWaiting = false;
    void this.tell();
  }
}
