/**
 * How long an animated picture plays once, in milliseconds, from the delays that its file gives each frame. 0 when the
 * file tells none. Browsers show such a picture but don't say when it has ended.
 */
export function animatedImageDuration(file: Uint8Array<ArrayBuffer>): number {
  const isGif = file[0] === 0x47 && file[1] === 0x49 && file[2] === 0x46;
  const delays = isGif ? gifDelays(file) : apngDelays(file);
  return Math.round([...delays].reduce((sum, delay) => sum + delay, 0));
}

/** Browsers take a shorter one for a mistake, and show the frame for as long as this. */
const LEAST_GIF_MS = 20;
const MISTAKEN_GIF_MS = 100;

const EXTENSION = 0x21;
const GRAPHIC_CONTROL = 0xf9;
const IMAGE = 0x2c;

function* gifDelays(file: Uint8Array): Generator<number> {
  const byte = (at: number) => file[at] ?? 0;
  const colours = (flags: number) => (flags & 0x80 ? 3 * 2 ** ((flags & 7) + 1) : 0);
  let at = 13 + colours(byte(10));
  while (byte(at) === EXTENSION || byte(at) === IMAGE) {
    if (byte(at) === EXTENSION) {
      if (byte(at + 1) === GRAPHIC_CONTROL) {
        const delay = 10 * (byte(at + 4) + 256 * byte(at + 5));
        yield delay < LEAST_GIF_MS ? MISTAKEN_GIF_MS : delay;
      }
      at += 2;
    } else {
      // The frame's own colours, and the size of its codes.
      at += 11 + colours(byte(at + 9));
    }
    while (byte(at) > 0) at += 1 + byte(at);
    at++;
  }
}

const SIGNATURE = 8;
const FRAME_CONTROL = 0x6663544c;

function* apngDelays(file: Uint8Array<ArrayBuffer>): Generator<number> {
  const view = new DataView(file.buffer, file.byteOffset, file.byteLength);
  for (let at = SIGNATURE; at + 34 <= file.length; at += 12 + view.getUint32(at)) {
    if (view.getUint32(at + 4) !== FRAME_CONTROL) continue;
    yield (1000 * view.getUint16(at + 28)) / (view.getUint16(at + 30) || 100);
  }
}
