/** The combo button's colours: pink at rest, from rose to orange while a finger stays. */
type Rgb = readonly [red: number, green: number, blue: number];

const ROSE: Rgb = [0xff, 0x0c, 0x71];
const ORANGE: Rgb = [0xff, 0x97, 0x6f];
const PINK: Rgb = [0xff, 0x0d, 0x70];

const css = (rgb: readonly number[], alpha: number) => `rgb(${rgb.map(Math.round).join(' ')} / ${alpha})`;
const mix = (from: Rgb, to: Rgb, part: number): number[] =>
  from.map((value, at) => value + ((to[at] as number) - value) * Math.min(1, Math.max(0, part)));

/** `part` of the way from rose to orange. */
export const warmColour = (part: number, alpha = 1): string => css(mix(ROSE, ORANGE, part), alpha);

/** The ring's colour at `part` of its way, which only shows as far as the button glows. */
export const ringColour = (part: number, glow: number): string =>
  css(mix(PINK, mix(ORANGE, ROSE, part) as unknown as Rgb, glow), 1);

export const pink = css(PINK, 1);

/** From the top left corner of a square to the bottom right one, around the canvas's origin. */
export function diagonal(
  context: OffscreenCanvasRenderingContext2D,
  halfSide: number,
  stops: readonly (readonly [at: number, colour: string])[],
): CanvasGradient {
  const gradient = context.createLinearGradient(-halfSide, -halfSide, halfSide, halfSide);
  for (const [at, colour] of stops) gradient.addColorStop(at, colour);
  return gradient;
}

/** The fill of the glowing button: the emptier its ring, the sooner it turns orange. */
export const comboHitFillGradientFor = (
  context: OffscreenCanvasRenderingContext2D,
  halfSide: number,
  progress: number,
  alpha = 1,
): CanvasGradient =>
  diagonal(context, halfSide, [
    [0, warmColour(0, alpha)],
    [Math.min(1, Math.max(0.001, progress)), warmColour(1, alpha)],
  ]);
