/**
 * What the room has been told of one's own gifts. The service tells it as soon as it has booked them, so a gift whose answer
 * was lost on the way is known all the same. Requests go one after the other: what is told and not accounted for while none
 * is under way belongs to one that had no answer.
 */
export class OwnGiftEchoes {
  /** By gift and count, how often it was told more than answered; below 0 while the answer was faster. */
  private readonly surplus = new Map<string, number>();
  private missing: { readonly key: string; readonly late: () => void }[] = [];
  /** Shows what was told last, by gift and count. */
  private readonly shows = new Map<string, () => void>();

  /** `show` runs if it turns out that it was given on another phone. */
  hear(giftId: string, count: number, show: () => void): void {
    const key = keyOf(giftId, count);
    this.shows.set(key, show);
    this.add(key, 1);
  }

  /** The service has answered that it is booked. */
  answered(giftId: string, count: number): void {
    this.add(keyOf(giftId, count), -1);
  }

  /** No answer came. True for what was booked nevertheless; `late` runs if that is told only later. */
  wasBooked(giftId: string, count: number, late: () => void): boolean {
    const key = keyOf(giftId, count);
    if (this.take(key)) return true;
    this.missing.push({ key, late });
    return false;
  }

  /** To be called whenever no request is under way. */
  settle(): void {
    const told = this.missing.filter(({ key }) => this.take(key));
    // What is still unaccounted for was given on another phone of theirs, and says nothing of what is sent from here next.
    for (const [key, times] of this.surplus) {
      if (times <= 0) continue;
      this.surplus.delete(key);
      for (let time = 0; time < times; time++) this.shows.get(key)?.();
    }
    this.missing = this.missing.filter((one) => !told.includes(one));
    for (const { late } of told) late();
  }

  private take(key: string): boolean {
    if ((this.surplus.get(key) ?? 0) <= 0) return false;
    this.add(key, -1);
    return true;
  }

  private add(key: string, count: number): void {
    this.surplus.set(key, (this.surplus.get(key) ?? 0) + count);
  }
}

const keyOf = (giftId: string, count: number) => `${giftId} ${count}`;
