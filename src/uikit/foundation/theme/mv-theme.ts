/**
 * The tokens as code takes them. Colours, shadows and gradients are CSS text that follows the theme wherever it is
 * used; lengths and times are numbers; a text style goes into `style` as it stands.
 */
import { type Curve, cubicBezier, linear } from '@/core/motion/cubic-bezier';
import { screenMetrics } from '../screen-metrics';
import { themeProperty } from './theme-property';
import { themeTokens } from './theme-tokens';

const { color, semantic, stateLayers, gradients, shadow, ease, text, scale } = themeTokens;

export const mvColor = references('color', color.light);
export const mvSemanticColors = references('sem', semantic);
export const mvStateLayers = references('state', stateLayers);
export const mvGradients = references('gradient', gradients);
export const mvShadow = references('shadow', shadow);
export const mvAccent = 'var(--mv-accent)';
export const mvAccentGradient = 'var(--mv-accent-gradient)';

export const { space: mvSpace, radius: mvRadius } = themeTokens;

/** Milliseconds, and the curves to move by. */
export const mvMotion = {
  ...themeTokens.motion,
  standard: cubicBezier(...ease.standard),
  decelerate: cubicBezier(...ease.decelerate),
  accelerate: cubicBezier(...ease.accelerate),
};

/** Every animation in code takes its time and its curve through these; style sheets get the same by the tokens. */
export const MvMotion = {
  resolveDuration: (ms: number): number => (screenMetrics.value.reducedMotion ? 0 : ms),
  resolveCurve: (curve: Curve): Curve => (screenMetrics.value.reducedMotion ? linear : curve),
};

export interface MvTextStyle {
  readonly fontSize: number;
  readonly fontWeight: number;
  /** A factor of the size. */
  readonly lineHeight: number;
}

export const mvText = mapValues(
  text,
  ([fontWeight, fontSize, line]): MvTextStyle => ({ fontSize, fontWeight, lineHeight: line / fontSize }),
);

/** Design lengths in this screen's pixels, where code needs the number that `w(12)` and its kin give to CSS. */
export const mvScale = {
  width: (length: number) => scaled(length, screenMetrics.value.width, scale.designWidth),
  height: (length: number) => scaled(length, screenMetrics.value.height, scale.designHeight),
  radius: (length: number) => Math.min(mvScale.width(length), mvScale.height(length)),
  /** A font size as the user wants it. It doesn't follow the frame. */
  text: (size: number) => size * screenMetrics.value.textScale,
};

function scaled(length: number, actual: number, design: number): number {
  return actual > 0 ? (length * actual) / design : length;
}

function references<K extends string>(
  group: string,
  tokens: Readonly<Record<K, unknown>>,
): Record<K, string> {
  return mapValues(tokens, (_, token) => `var(${themeProperty(group, token)})`);
}

function mapValues<K extends string, T, R>(
  record: Readonly<Record<K, T>>,
  map: (value: T, key: K) => R,
): Record<K, R> {
  return Object.fromEntries(
    Object.entries(record).map(([key, value]) => [key, map(value as T, key as K)]),
  ) as Record<K, R>;
}
