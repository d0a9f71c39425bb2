/** A picture in the size in which it is shown, its shapes from back to front. */
export interface Drawing {
  readonly width: number;
  readonly height: number;
  readonly shapes: string;
  /** How long one plays that moves by itself. */
  readonly seconds?: number;
}

export function svgOf({ width, height, shapes }: Drawing, scale = 1): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width * scale}" height="${height * scale}" viewBox="0 0 ${width} ${height}">${shapes}</svg>`;
}
