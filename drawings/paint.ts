/** What the app's pictures are painted with, beside the plain shapes that they share with the service's pictures. */
import { createHash } from 'node:crypto';

export const INK = '#4a2b57';
export const PINK = '#ff73e3';
export const VIOLET = '#bb74ff';

/** A gradient and the paint that names it. Equal gradients are one, so that a drawing may ask for it again and again. */
interface Paint {
  readonly defined: string;
  readonly fill: string;
}

type Stop = readonly [colour: string, at?: number, opacity?: number];

function stops(colours: readonly (string | Stop)[]): string {
  return colours
    .map((stop, index) => {
      const [colour, at = index / (colours.length - 1), opacity = 1] =
        typeof stop === 'string' ? [stop] : stop;
      return `<stop offset="${at}" stop-color="${colour}"${opacity === 1 ? '' : ` stop-opacity="${opacity}"`}/>`;
    })
    .join('');
}

const named = (text: string) => `p${createHash('sha256').update(text).digest('hex').slice(0, 8)}`;

/** From one edge of the shape to the other; straight down unless told. */
export function fade(
  colours: readonly (string | Stop)[],
  [x1, y1, x2, y2]: readonly number[] = [0, 0, 0, 1],
): Paint {
  const inner = stops(colours);
  const id = named(`${inner}${x1}${y1}${x2}${y2}`);
  return {
    defined: `<linearGradient id="${id}" x1="${x1}" y1="${y1}" x2="${x2}" y2="${y2}">${inner}</linearGradient>`,
    fill: `url(#${id})`,
  };
}

/** From a point of the shape outwards: how light falls on something round. */
export function glow(
  colours: readonly (string | Stop)[],
  [x, y, radius]: readonly number[] = [0.36, 0.24, 0.86],
): Paint {
  const inner = stops(colours);
  const id = named(`${inner}${x}${y}${radius}r`);
  return {
    defined: `<radialGradient id="${id}" cx="${x}" cy="${y}" r="${radius}">${inner}</radialGradient>`,
    fill: `url(#${id})`,
  };
}

/** Shapes drawn with a paint. */
export function painted({ defined, fill }: Paint, draw: (fill: string) => string): string {
  return defined + draw(fill);
}

/** Shapes seen through the outline of a path. */
export function within(path: string, shapes: string): string {
  const id = named(path);
  return `<clipPath id="${id}"><path d="${path}"/></clipPath><g clip-path="url(#${id})">${shapes}</g>`;
}
