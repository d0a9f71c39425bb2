/** The colour of a profile's top bar, taken from the corners of the picture behind it. Channels go from 0 to 1. */
export type Colour = readonly [red: number, green: number, blue: number];

/** Where there is no picture to take it from. */
export const plainHeaderColour: Colour = [95 / 255, 113 / 255, 64 / 255];

/** Fainter than this, a pixel says nothing. */
const SEEN_ALPHA = 16;

export interface Pixels {
  readonly width: number;
  readonly height: number;
  /** Red, green, blue and alpha of each, row by row. */
  readonly data: ArrayLike<number>;
}

/** Dark enough for white words, and never grey. */
export function cornerColour(picture: Pixels): Colour {
  const { width, height } = picture;
  const patch = Math.max(2, Math.floor(Math.min(width, height) / 8));
  const corners = [
    [0, 0],
    [width - patch, 0],
    [0, height - patch],
    [width - patch, height - patch],
  ] as const;
  return forWhiteWords(blend(corners.map(([x, y]) => average(picture, x, y, patch))));
}

function average({ width, height, data }: Pixels, left: number, top: number, size: number): Colour {
  const sums = [0, 0, 0];
  let count = 0;
  for (let y = Math.max(0, top); y < Math.min(top + size, height); y++) {
    for (let x = Math.max(0, left); x < Math.min(left + size, width); x++) {
      const at = (y * width + x) * 4;
      if ((data[at + 3] ?? 0) < SEEN_ALPHA) continue;
      count++;
      for (const channel of [0, 1, 2]) sums[channel] = (sums[channel] ?? 0) + (data[at + channel] ?? 0);
    }
  }
  if (count === 0) return plainHeaderColour;
  return eachChannel((channel) => Math.floor((sums[channel] ?? 0) / count) / 255);
}

/** The darker a corner, the more it counts. */
function blend(corners: readonly Colour[]): Colour {
  const weights = corners.map((corner) => within(1.2 - lightness(corner), 0.2, 1));
  const whole = weights.reduce((sum, weight) => sum + weight, 0);
  return eachChannel(
    (channel) =>
      corners.reduce((sum, corner, at) => sum + corner[channel] * (weights[at] as number), 0) / whole,
  );
}

function forWhiteWords(colour: Colour): Colour {
  const { hue, saturation } = toHsl(colour);
  return fromHsl(hue, within(saturation, 0.2, 0.52), within(lightness(colour), 0.14, 0.3));
}

const lightness = (colour: Colour) => (Math.max(...colour) + Math.min(...colour)) / 2;

/** The hue as a part of the circle. */
function toHsl(colour: Colour): { hue: number; saturation: number } {
  const [red, green, blue] = colour;
  const most = Math.max(...colour);
  const range = most - Math.min(...colour);
  if (range === 0) return { hue: 0, saturation: 0 };
  const saturation = range / (1 - Math.abs(2 * lightness(colour) - 1));
  const sixth =
    most === red
      ? (green - blue) / range
      : most === green
        ? (blue - red) / range + 2
        : (red - green) / range + 4;
  return { hue: (sixth + 6) % 6, saturation };
}

/** `hue` in sixths of the circle. */
function fromHsl(hue: number, saturation: number, light: number): Colour {
  const reach = saturation * Math.min(light, 1 - light);
  return eachChannel((channel) => {
    const place = ([0, 8, 4][channel] as number) + hue * 2;
    return light - reach * Math.max(-1, Math.min((place % 12) - 3, 9 - (place % 12), 1));
  });
}

const eachChannel = (of: (channel: 0 | 1 | 2) => number): Colour => [of(0), of(1), of(2)];
const within = (value: number, least: number, most: number) => Math.max(least, Math.min(most, value));
