/** In pixels. Low rows come and go in blocks of about this height, since each has to be measured; high ones alone. */
const BLOCK = 215;

/** Blocks from `first` up to, but without, `end`, and the room that the others take. */
export interface RowWindow {
  readonly first: number;
  readonly end: number;
  readonly before: number;
  readonly after: number;
}

/** Which part of a long list stands where, by how high its blocks were when they were drawn. */
export class BlockHeights {
  readonly rowsInBlock: number;
  private readonly heights: (number | undefined)[] = [];
  private total = 0;
  private measured = 0;

  /** `expected`: how high a row is, as long as none has been seen. */
  constructor(private readonly expected: number) {
    this.rowsInBlock = Math.max(1, Math.round(BLOCK / expected));
  }

  /** How high a block is that has not been seen. */
  get usual(): number {
    return this.measured > 0 ? this.total / this.measured : this.expected * this.rowsInBlock;
  }

  set(block: number, height: number): void {
    const before = this.heights[block];
    this.heights[block] = height;
    this.total += height - (before ?? 0);
    if (before === undefined) this.measured++;
  }

  /** The blocks that touch a stretch of the list, from `top` to `bottom`. */
  windowOf(blocks: number, top: number, bottom: number): RowWindow {
    const { usual } = this;
    const heightOf = (block: number) => this.heights[block] ?? usual;
    let [first, before] = [0, 0];
    while (first < blocks - 1 && before + heightOf(first) <= top) before += heightOf(first++);
    let [end, drawn] = [first, 0];
    while (end < blocks && (end === first || before + drawn < bottom)) drawn += heightOf(end++);
    let after = 0;
    for (let block = end; block < blocks; block++) after += heightOf(block);
    return { first, end, before, after };
  }
}
