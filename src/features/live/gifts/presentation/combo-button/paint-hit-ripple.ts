/*
 * Paints a single moment of a wave from its progress alone and keeps nothing between calls.
 * Progress sets the strength, radius and line width; then a filled band, a soft halo and a thin
 * line are laid over one another, each in colours that depend on whether the button glows.
 */
import { cubicBezier } from '@/core/motion/cubic-bezier';
import { comboHitFillGradientFor, diagonal, warmColour } from './combo-colours';
import type { ComboGeometry } from './combo-geometry';
import { fillSoftRing } from './soft-ring';

export const RIPPLE_MS = 920;
const easeOut = cubicBezier(0, 0, 0.58, 1);
const FAINTEST = 0.01;
/** On the way from rose to orange. */
const WARM = 0.42;

export interface RippleLook {
  /** From 0 to 1. */
  readonly progress: number;
  /** How much of the countdown is left, as it shows while the button glows; null while it doesn't. */
  readonly glowing: number | null;
}

/** One wave that a hit sends out around the button. */
export function paintHitRipple(
  context: OffscreenCanvasRenderingContext2D,
  { half, innerRadius, unit }: ComboGeometry,
  { progress, glowing }: RippleLook,
): void {
  // Cubed, so most of the strength goes early: at progress 0.5 an eighth is left, and from about
  // 0.71 on the line is too faint and nothing is painted.
  const fade = (1 - Math.min(1, progress)) ** 3;
  const [fillAlpha, strokeAlpha] = [0.55 * fade, 0.4 * fade];
  if (progress <= 0 || strokeAlpha <= FAINTEST) return;
  const way = easeOut(progress);
  const radius = half * (1 + 0.75 * way);
  const width = (1.5 - way) * unit;

  // The inner arc runs backwards to cut the button out of the band. That needs the larger circle
  // outside, and `fading` would otherwise ask for a colour stop above 1, which throws.
  if (radius > innerRadius) {
    context.fillStyle =
      glowing === null
        ? fading(context, innerRadius, radius, fillAlpha)
        : comboHitFillGradientFor(context, radius, glowing, fillAlpha);
    context.beginPath();
    context.arc(0, 0, radius, 0, 2 * Math.PI);
    context.arc(0, 0, innerRadius, 0, 2 * Math.PI, true);
    context.fill();
  }

  // Moved inwards by half the line width, so that the outer edge lies on `radius`; the maximum
  // keeps the arc's radius from going negative.
  const line = Math.max(width / 2, radius) - width / 2;
  if (0.45 * strokeAlpha > FAINTEST) {
    const tone = (alpha: number) => warmColour(WARM / 2, alpha * 0.45 * strokeAlpha);
    fillSoftRing(context, { radius: line, width: 1.6 * width, sigma: 12 * unit }, tone);
  }
  context.lineWidth = width;
  context.strokeStyle =
    glowing === null
      ? diagonal(context, radius, [
          [0.45, warmColour(0, strokeAlpha)],
          [1, warmColour(WARM, 0.85 * strokeAlpha)],
        ])
      : comboHitFillGradientFor(context, radius, glowing, strokeAlpha);
  context.beginPath();
  context.arc(0, 0, line, 0, 2 * Math.PI);
  context.stroke();
}

function fading(
  context: OffscreenCanvasRenderingContext2D,
  innerRadius: number,
  radius: number,
  alpha: number,
): CanvasGradient {
  // The colours start at the button's edge, not in the middle: with radii 30 and 40 the stops are
  // 0.75, 0.875 and 1.
  const inner = innerRadius / radius;
  const gradient = context.createRadialGradient(0, 0, 0, 0, 0, radius);
  gradient.addColorStop(inner, warmColour(0, alpha));
  gradient.addColorStop((inner + 1) / 2, warmColour(WARM, alpha / 2));
  gradient.addColorStop(1, warmColour(WARM, 0));
  return gradient;
}
