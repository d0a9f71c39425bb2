import boltFile from '@phosphor-icons/core/fill/lightning-fill.svg?raw';
import { comboHitFillGradientFor, diagonal, pink, warmColour } from './combo-colours';
import type { ComboGeometry } from './combo-geometry';
import { fillSoftRing } from './soft-ring';

/** In a box of 256 × 256. */
const bolt = new Path2D(/ d="([^"]+)/.exec(boltFile)?.[1]);

export interface DiscLook {
  readonly scale: number;
  readonly glow: number;
  /** How much of the countdown is left. */
  readonly left: number;
}

/** The button itself, which sinks under a finger and warms up while the finger stays. */
export function paintComboDisc(
  context: OffscreenCanvasRenderingContext2D,
  { innerRadius, bolt: side }: ComboGeometry,
  { scale, glow, left }: DiscLook,
): void {
  context.save();
  context.scale(scale, scale);
  context.beginPath();
  context.arc(0, 0, innerRadius, 0, 2 * Math.PI);
  context.fillStyle = pink;
  context.fill();
  if (glow > 0) {
    context.globalAlpha = glow;
    context.fillStyle = comboHitFillGradientFor(context, innerRadius, left);
    context.fill();
    context.fillStyle = diagonal(context, innerRadius, [
      [0.32, warmColour(1, 0)],
      [1, warmColour(1, 0.42)],
    ]);
    context.fill();
    context.globalAlpha = 1;
  }
  context.scale(side / 256, side / 256);
  context.translate(-128, -128);
  context.fillStyle = '#fff';
  context.fill(bolt);
  context.restore();
}

/** The light around a glowing button. It never changes, so it is drawn once, to be laid on as strongly as it glows. */
export function drawBloom({ half, unit }: ComboGeometry, pixelRatio: number): OffscreenCanvas {
  const side = 1.28 * 2 * half;
  const reach = side / 2 + 24 * unit;
  const pixels = Math.ceil(2 * reach * pixelRatio);
  const bloom = new OffscreenCanvas(pixels, pixels);
  const context = bloom.getContext('2d') as OffscreenCanvasRenderingContext2D;
  context.scale(pixelRatio, pixelRatio);
  context.translate(reach, reach);
  fillSoftRing(
    context,
    { radius: 0.36 * side, width: 0.28 * side, sigma: 12 * unit },
    (alpha) => `rgb(0 0 0 / ${alpha})`,
  );
  context.globalCompositeOperation = 'source-in';
  context.fillStyle = diagonal(context, 1.2 * 0.36 * side, [
    [0, warmColour(0, 0.5)],
    [1, warmColour(1, 0.5)],
  ]);
  context.fillRect(-reach, -reach, 2 * reach, 2 * reach);
  return bloom;
}
