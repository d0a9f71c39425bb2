/**
 * Turns many taps into few requests. The first of a session goes out alone, so that it is there at once; what follows goes in
 * sevens, one request after the other, and the rest when somebody flushes.
 */
const BATCH = 7;

export class LiveGiftSendMergeBuffer {
  private waiting = 0;
  private hasSession = false;
  private isSending = false;
  /** Whether the session ends with the flush that is due; null while none is. */
  private flush: { readonly endsSession: boolean } | null = null;

  /** `send` never fails. */
  constructor(private readonly send: (count: number) => Promise<void>) {}

  onHit(): void {
    this.waiting++;
    void this.pump();
  }

  /** Sends also less than seven. What comes after it begins a new session, or goes on with this one. */
  forceFlush({ endsSession }: { readonly endsSession: boolean }): void {
    this.flush = { endsSession };
    void this.pump();
  }

  /** Sends nothing more, and answers how many had been waiting. */
  drop(): number {
    const dropped = this.waiting;
    this.waiting = 0;
    return dropped;
  }

  private async pump(): Promise<void> {
    if (this.isSending) return;
    this.isSending = true;
    for (let count = this.next(); count > 0; count = this.next()) {
      this.waiting -= count;
      await this.send(count);
    }
    this.isSending = false;
    if (this.flush?.endsSession) this.hasSession = false;
    this.flush = null;
  }

  private next(): number {
    if (this.waiting === 0) return 0;
    if (!this.hasSession) {
      this.hasSession = true;
      return 1;
    }
    if (this.waiting >= BATCH) return BATCH;
    return this.flush ? this.waiting : 0;
  }
}
