import { type Curve, cubicBezier } from '@/core/motion/cubic-bezier';

/** What a refresh indicator looks like. */
export interface MvRefreshIndicatorAppearance {
  /** Red, green and blue. */
  readonly color: readonly [number, number, number];
  /** How it fades and grows in with the pull. */
  readonly revealCurve: Curve;
  /** Thickness and opacity along the arc. */
  readonly growthCurve: Curve;
  /** The solid cores of the blobs. */
  readonly coreCurve: Curve;
}

export const mvRefreshIndicatorAppearance: MvRefreshIndicatorAppearance = {
  color: [0xff, 0x8b, 0xfb],
  revealCurve: cubicBezier(0, 0, 0.58, 1),
  growthCurve: cubicBezier(0.42, 0, 1, 1),
  coreCurve: cubicBezier(0, 0, 0.58, 1),
};

/** One picture of an indicator: the same numbers always give the same one. */
export interface RefreshIndicatorFrame {
  /** A turn of the whole, from 0 to 1. */
  readonly rotation: number;
  /** How far it was pulled out, from 0 to 1. */
  readonly progress: number;
  readonly appearance: MvRefreshIndicatorAppearance;
}

export interface RefreshIndicatorPainter {
  /** Draws on a square of this edge. */
  paint(canvas: CanvasRenderingContext2D, size: number, frame: RefreshIndicatorFrame): void;
}

export function clamp01(value: number): number {
  return Math.max(0, Math.min(1, value));
}

/** Soft at both ends. */
export function smoothstep(value: number): number {
  const y = clamp01(value);
  return y * y * (3 - 2 * y);
}

/** The appearance's colour at an opacity in 255 steps. */
export function tint({ color }: MvRefreshIndicatorAppearance, alpha: number): string {
  return `rgb(${color.join(' ')} / ${alpha / 255})`;
}

/** An opacity in whole steps from 0 to 255. */
export function alphaOf(value: number): number {
  return Math.max(0, Math.min(255, Math.round(value)));
}
