/** What the colours of a picture are given, each from -1 to 1, or from 0 where it has one direction. */
export interface PictureLook {
  readonly whiten: number;
  readonly tan: number;
  readonly rosy: number;
  readonly contrast: number;
  readonly saturation: number;
  readonly brightness: number;
  readonly warmth: number;
  readonly tint: number;
  /** Takes small differences out of a picture, or makes them larger. */
  readonly smooth: number;
  /**
   * `changed` reads neither this nor `smooth`, as both need a point's neighbours; `LookPainter`
   * applies them. Halfway to an edge, equal values of the two cancel out.
   */
  readonly sharpen: number;
  readonly filter: Filter | null;
}

export interface Filter {
  /**
   * A key of `grades`. With a name that isn't there the picture goes without a filter.
   */
  readonly name: string;
  /**
   * The share of the filter that is mixed in: 0 leaves the colour as it was, 1 gives the whole
   * filter.
   */
  readonly strength: number;
}

/**
 * Every exponent and factor in `changed` comes to 1 with these zeros, so colours stay as they are,
 * apart from rounding.
 */
export const plainLook: PictureLook = {
  whiten: 0,
  tan: 0,
  rosy: 0,
  contrast: 0,
  saturation: 0,
  brightness: 0,
  warmth: 0,
  tint: 0,
  smooth: 0,
  sharpen: 0,
  filter: null,
};

type Colour = readonly [red: number, green: number, blue: number];

interface Grade {
  /** What each light is multiplied with, and what is added to the shadows. */
  readonly light: Colour;
  readonly shadow?: Colour;
  readonly saturation?: number;
  readonly contrast?: number;
}

/** The filters by the names of their tables. */
const grades: Readonly<Record<string, Grade>> = {
  baixi: { light: [1.06, 1.05, 1.06], shadow: [0.05, 0.05, 0.05], saturation: 0.92 },
  moren: { light: [1.04, 1.06, 1.03], saturation: 1.1 },
  dongjing: { light: [0.98, 1.02, 1.1], shadow: [0.01, 0.03, 0.07], saturation: 0.88 },
  xindong: { light: [1.1, 0.98, 1.04], shadow: [0.05, 0, 0.03], saturation: 1.08 },
  ziran: { light: [1.02, 1.03, 1], saturation: 1.04, contrast: 1.04 },
  aiqing: { light: [1.09, 0.97, 1.01], shadow: [0.04, 0.01, 0.03] },
  baicha: { light: [1.04, 1.05, 0.99], shadow: [0.05, 0.05, 0.03], saturation: 0.85 },
  bainen: { light: [1.08, 1.05, 1.05], shadow: [0.05, 0.04, 0.04], saturation: 0.95 },
  fennen: { light: [1.09, 1.01, 1.04], shadow: [0.05, 0.02, 0.03] },
  fugu: { light: [1.08, 1, 0.86], shadow: [0.06, 0.04, 0.02], saturation: 0.75, contrast: 0.94 },
  heibai: { light: [1, 1, 1], saturation: 0, contrast: 1.08 },
  jiaopian: { light: [1.03, 1, 0.93], shadow: [0.02, 0.03, 0.05], saturation: 0.82, contrast: 1.1 },
  mianhuatang: { light: [1.07, 1, 1.08], shadow: [0.06, 0.03, 0.07], saturation: 0.9 },
  ningmeng: { light: [1.07, 1.07, 0.88], saturation: 1.08 },
  nuanyang: { light: [1.1, 1.03, 0.9], saturation: 1.05 },
  qingche: { light: [0.98, 1.04, 1.07], saturation: 1.05, contrast: 1.05 },
  qingtou: { light: [1.03, 1.05, 1.06], shadow: [0.03, 0.03, 0.04] },
  rixi: { light: [1.02, 1.05, 1.02], shadow: [0.06, 0.07, 0.06], saturation: 0.82, contrast: 0.92 },
  senlin: { light: [0.95, 1.05, 0.95], shadow: [0, 0.03, 0.01], saturation: 0.92 },
  yangguang: { light: [1.1, 1.07, 0.95], shadow: [0.03, 0.02, 0], contrast: 1.05 },
};

/**
 * The weights add up to 1, so a grey has itself as its luma and changes of saturation leave it
 * alone.
 */
const luma = ([red, green, blue]: Colour) => 0.299 * red + 0.587 * green + 0.114 * blue;
const each = (colour: Colour, change: (value: number, at: 0 | 1 | 2) => number): Colour => [
  change(colour[0], 0),
  change(colour[1], 1),
  change(colour[2], 2),
];
const mixed = (from: Colour, to: Colour, part: number) =>
  each(from, (value, at) => value + (to[at] - value) * part);

/** What a colour becomes; all of them from 0 to 1. */
export function changed(colour: Colour, look: PictureLook): Colour {
  const { whiten, tan, rosy, contrast, saturation, brightness, warmth, tint, filter } = look;
  // An exponent below 1 lightens and one above 1 darkens, while black and white stay put. With
  // `whiten` at 1 it is 0.55 and 0.25 becomes about 0.47; with `tan` at 1 it is 1.5 and 0.25
  // becomes 0.125.
  const bend = 1 - 0.45 * whiten + 0.5 * tan - 0.35 * brightness;
  // The power has to come first, while values are still from 0 to 1: a negative one would give
  // NaN. Contrast then spreads around 0.5, so at 1 a bent value of 0.9 becomes 1.1. Nothing is
  // clamped here; the painter's clamped bytes cut off what goes beyond.
  let now = each(colour, (value) => 0.5 + (value ** bend - 0.5) * (1 + 0.5 * contrast));
  const grey = luma(now);
  // Moves each channel away from the grey or towards it. At -1 a fifth of the distance is left, so
  // some colour remains.
  now = each(now, (value) => grey + (value - grey) * (1 + 0.8 * saturation));
  const [red, green, blue] = now;
  // White shows the balance best: at `warmth` 1 it becomes 1.14, 1.02 and 0.84.
  now = [
    red * (1 + 0.14 * warmth + 0.1 * rosy + 0.06 * tint),
    green * (1 + 0.02 * warmth - 0.02 * rosy - 0.1 * tint),
    blue * (1 - 0.16 * warmth + 0.03 * rosy + 0.06 * tint),
  ];
  const grade = filter && grades[filter.name];
  return grade ? mixed(now, graded(now, grade), filter.strength) : now;
}

function graded(colour: Colour, { light, shadow = [0, 0, 0], saturation = 1, contrast = 1 }: Grade): Colour {
  const grey = luma(colour);
  return each(colour, (value, at) => {
    const own = grey + (value - grey) * saturation;
    // The shadow fades as the channel gets lighter, measured before contrast: black under 'baixi'
    // rises to 0.05, while a channel at 1 gets nothing added.
    return (0.5 + (own - 0.5) * contrast) * light[at] + shadow[at] * (1 - own);
  });
}
