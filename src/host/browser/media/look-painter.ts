import { changed, type PictureLook } from './picture-look';

/** So many steps of each colour are worked out, and what lies between takes its neighbour's change. */
const STEPS = 32;
const SHIFT = 3;
/** A point is compared with a square of so many points each way. */
const AROUND = 7;
/** From this difference in light on it is an edge. */
const EDGE = 28;

/** Gives pictures a look. It works on the processor: a computer without a graphics card draws no faster. */
export class LookPainter {
  /** For each colour of the table, what is added to red, green and blue. */
  private readonly table = new Int16Array(STEPS ** 3 * 3);
  private bytes = new Uint8ClampedArray(0);
  private lights = new Int32Array(0);
  private means = new Int32Array(0);
  private smooth = 0;
  private sharpen = 0;

  constructor(look: PictureLook) {
    this.smooth = look.smooth;
    this.sharpen = look.sharpen;
    const value = (step: number) => (step * 8 + 4) / 255;
    let at = 0;
    for (let red = 0; red < STEPS; red++)
      for (let green = 0; green < STEPS; green++)
        for (let blue = 0; blue < STEPS; blue++) {
          const colour = [value(red), value(green), value(blue)] as const;
          const next = changed(colour, look);
          for (const channel of [0, 1, 2] as const)
            this.table[at++] = Math.round((next[channel] - colour[channel]) * 255);
        }
  }

  /** The picture is this method's from now on. */
  async paint(picture: VideoFrame): Promise<VideoFrame> {
    const { timestamp, visibleRect } = picture;
    const { width = 0, height = 0 } = visibleRect ?? {};
    const size = width * height * 4;
    if (this.bytes.length !== size) {
      this.bytes = new Uint8ClampedArray(size);
      this.lights = new Int32Array(width * height);
      this.means = new Int32Array(width * height);
    }
    try {
      await picture.copyTo(this.bytes, { format: 'RGBX' });
    } finally {
      picture.close();
    }
    if (this.smooth || this.sharpen) this.changeDetail(width, height);
    this.changeColours();
    return new VideoFrame(this.bytes, { format: 'RGBX', codedWidth: width, codedHeight: height, timestamp });
  }

  private changeColours(): void {
    const { bytes, table } = this;
    for (let at = 0; at < bytes.length; at += 4) {
      const red = bytes[at] as number;
      const green = bytes[at + 1] as number;
      const blue = bytes[at + 2] as number;
      const entry = (((red >> SHIFT) * STEPS + (green >> SHIFT)) * STEPS + (blue >> SHIFT)) * 3;
      bytes[at] = red + (table[entry] as number);
      bytes[at + 1] = green + (table[entry + 1] as number);
      bytes[at + 2] = blue + (table[entry + 2] as number);
    }
  }

  /**
   * Compares each point with the mean of those around it. Small differences are skin or noise and are taken out, large
   * ones are edges and are made clearer.
   */
  private changeDetail(width: number, height: number): void {
    const { bytes, lights, means, smooth, sharpen } = this;
    for (let at = 0; at < lights.length; at++) {
      const byte = at * 4;
      lights[at] =
        ((bytes[byte] as number) + 2 * (bytes[byte + 1] as number) + (bytes[byte + 2] as number)) >> 2;
    }
    sumAround(lights, means, width, height);
    for (let at = 0; at < lights.length; at++) {
      const difference = (lights[at] as number) - (means[at] as number) / AROUND ** 2;
      const edge = Math.min(1, Math.abs(difference) / EDGE);
      const change = difference * (sharpen * edge - smooth * (1 - edge));
      const byte = at * 4;
      bytes[byte] = (bytes[byte] as number) + change;
      bytes[byte + 1] = (bytes[byte + 1] as number) + change;
      bytes[byte + 2] = (bytes[byte + 2] as number) + change;
    }
  }
}

/** For each point the sum over the square around it, first along the rows, then along the columns. */
function sumAround(values: Int32Array, sums: Int32Array, width: number, height: number): void {
  const rows = new Int32Array(values.length);
  slide(values, rows, width, 1, height, width);
  slide(rows, sums, height, width, width, 1);
}

/** Sums over `AROUND` neighbours in each of several lines; a line's ends stand in for what lies beyond them. */
function slide(
  from: Int32Array,
  to: Int32Array,
  length: number,
  step: number,
  lines: number,
  lineStep: number,
): void {
  const reach = (AROUND - 1) / 2;
  for (let line = 0; line < lines; line++) {
    const start = line * lineStep;
    const at = (index: number) => from[start + Math.max(0, Math.min(length - 1, index)) * step] as number;
    let sum = 0;
    for (let index = -reach; index <= reach; index++) sum += at(index);
    for (let index = 0; index < length; index++) {
      to[start + index * step] = sum;
      sum += at(index + reach + 1) - at(index - reach);
    }
  }
}
