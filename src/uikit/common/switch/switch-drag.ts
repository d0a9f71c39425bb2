/** A finger trembles: only what goes further means a direction. */
const MEANT_PX = 8;

/** One drag across a switch, and which value it asks for. Asks no second time for what the caller didn't accept. */
export class SwitchDrag {
  private way = 0;
  private asked: boolean | null = null;

  /** Answers the value to ask for now, if any. */
  moveBy(x: number, value: boolean): boolean | null {
    this.way += x;
    if (Math.abs(this.way) < MEANT_PX) return null;
    const wanted = this.way > 0;
    this.way = 0;
    if (wanted === value || wanted === this.asked) return null;
    this.asked = wanted;
    return wanted;
  }
}
