/**
 * Tells late answers from current ones: whoever starts something takes a generation, and asks after every wait
 * whether a newer one was taken since.
 */
export class Generations {
  private latest = 0;

  next(): { readonly isCurrent: boolean } {
    const mine = ++this.latest;
    const isLatest = () => mine === this.latest;
    return {
      get isCurrent() {
        return isLatest();
      },
    };
  }

  /** Makes every generation taken so far a late one. */
  end(): void {
    this.latest++;
  }
}
