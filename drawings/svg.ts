/** The few words of SVG that all drawings share. Shapes are texts; a drawing joins them from back to front. */
export function svg(width: number, height: number, ...shapes: string[]): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}" preserveAspectRatio="xMidYMid slice">${shapes.join('')}</svg>`;
}

/** A rectangle that fades from one colour to the next, from top to bottom. */
export function backdrop(width: number, height: number, ...colours: string[]): string {
  const stops = colours.map(
    (colour, at) => `<stop offset="${at / (colours.length - 1)}" stop-color="${colour}"/>`,
  );
  const id = colours.join('').replaceAll('#', '');
  return `<linearGradient id="b${id}" x2=".25" y2="1">${stops.join('')}</linearGradient><rect width="${width}" height="${height}" fill="url(#b${id})"/>`;
}

export function circle(x: number, y: number, radius: number, fill: string, opacity = 1): string {
  return `<circle cx="${round(x)}" cy="${round(y)}" r="${round(radius)}" fill="${fill}"${faded(opacity)}/>`;
}

export function oval(x: number, y: number, width: number, height: number, fill: string, opacity = 1): string {
  return `<ellipse cx="${round(x)}" cy="${round(y)}" rx="${round(width / 2)}" ry="${round(height / 2)}" fill="${fill}"${faded(opacity)}/>`;
}

export function box(
  x: number,
  y: number,
  width: number,
  height: number,
  fill: string,
  corner = 0,
  opacity = 1,
): string {
  return `<rect x="${round(x)}" y="${round(y)}" width="${round(width)}" height="${round(height)}" rx="${corner}" fill="${fill}"${faded(opacity)}/>`;
}

export function shape(path: string, fill: string, opacity = 1): string {
  return `<path d="${path}" fill="${fill}"${faded(opacity)}/>`;
}

export function line(path: string, colour: string, width: number, opacity = 1): string {
  return `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"${faded(opacity)}/>`;
}

/** Shapes drawn elsewhere, larger or smaller, turned by `turn` degrees about their own origin. */
export function placed(x: number, y: number, scale: number, shapes: string, turn = 0): string {
  return `<g transform="translate(${round(x)} ${round(y)}) rotate(${round(turn)}) scale(${round(scale)})">${shapes}</g>`;
}

/** As many shapes as asked for, each made by `make`. */
export function many(count: number, make: (at: number) => string): string {
  return Array.from({ length: count }, (_, at) => make(at)).join('');
}

const faded = (opacity: number) => (opacity === 1 ? '' : ` opacity="${round(opacity)}"`);
const round = (value: number) => Math.round(value * 100) / 100;
