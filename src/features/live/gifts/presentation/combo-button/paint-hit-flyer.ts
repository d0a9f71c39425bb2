import { cubicBezier } from '@/core/motion/cubic-bezier';
import { warmColour } from './combo-colours';
import type { ComboGeometry } from './combo-geometry';

export const FLYER_MS = 520;
const rise = cubicBezier(0.19, 1, 0.22, 1);
const fade = cubicBezier(0.42, 0, 1, 1);

/** An arrow that points upwards, in a box of 16 × 16. */
const chevron = [
  [8, 0],
  [16, 6],
  [16, 16],
  [13, 16],
  [8, 11],
  [3, 16],
  [0, 16],
  [0, 6],
] as const;

/** Flyers show only beside the button and the count, as if they rose from behind them. The origin is the button's middle. */
export function clipFlyers(context: OffscreenCanvasRenderingContext2D, geometry: ComboGeometry): void {
  const { half, innerRadius, badgeWidth, badgeHeight, badgeCorner, badgeGap, travel } = geometry;
  const top = -travel - 2 * half;
  context.beginPath();
  context.rect(-2 * half, top, 4 * half, 4 * half - top);
  context.arc(0, 0, innerRadius, 0, 2 * Math.PI);
  context.roundRect(-badgeWidth / 2, -half - badgeGap - badgeHeight, badgeWidth, badgeHeight, badgeCorner);
  context.clip('evenodd');
}

/** `progress` from 0 to 1. */
export function paintHitFlyer(
  context: OffscreenCanvasRenderingContext2D,
  { chevronWidth, chevronHeight, travel }: ComboGeometry,
  progress: number,
): void {
  const top = -chevronHeight / 2 - travel * rise(progress);
  context.globalAlpha = 1 - fade(progress);
  context.fillStyle = warmColour(0);
  context.beginPath();
  for (const [x, y] of chevron) context.lineTo((x / 16 - 0.5) * chevronWidth, top + (y / 16) * chevronHeight);
  context.fill();
}
