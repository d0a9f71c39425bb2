/*
 * Checks the tokens on both their ways out: as the text of the style sheet, and as the values that
 * code takes. The second half changes the shared `screenMetrics`, which the scales and the motion
 * helpers read at each call. It therefore puts the first metrics back after each test.
 */
import { afterEach, describe, expect, it } from 'vitest';
import { linear } from '@/core/motion/cubic-bezier';
import { screenMetrics } from '../screen-metrics';
import { MvMotion, mvColor, mvMotion, mvScale, mvSpace } from './mv-theme';
import { themeCss } from './theme-css';

describe('the style sheet', () => {
  // Cuts at the brace that ends each top-level rule, so the names depend on the order in which
  // `themeCss` writes them. The brace nested in the reduced-motion rule is indented and doesn't
  // cut.
  const [roles, dark, fixed, still] = themeCss().split('\n}\n');

  it.each([
    [roles, '--mv-color-on-primary: #ffffff;'],
    [roles, '--mv-sem-bg-base: var(--mv-color-surface);'],
    [roles, '--mv-input-focus-border: var(--mv-sem-border-focus);'],
    [roles, '--mv-state-primary-tint: rgb(from var(--mv-color-primary) r g b / 0.16);'],
    [roles, '--mv-state-disabled-opacity: 0.65;'],
    [dark, '--mv-color-text-primary: #ffffffe5;'],
    [fixed, '--mv-space-12: 12px;'],
    [fixed, '--mv-motion-toast-short: 2000ms;'],
    [fixed, '--mv-ease-standard: cubic-bezier(0, 0, 0.58, 1);'],
    [fixed, '--mv-text-body-large: 400 16px / 1.375 var(--mv-font-family);'],
    [still, '--mv-motion-overlay-enter: 0ms;'],
  ])('%#: names a token by its group', (rule, line) => {
    expect(rule).toContain(`  ${line}`);
  });

  it('leaves a toast its time where nothing may move', () => {
    // A duration left out here keeps its value from the fixed `:root` rule.
    expect(still).not.toMatch(/toast|autoplay/);
  });
});

describe('in code', () => {
  const initial = screenMetrics.value;
  afterEach(() => screenMetrics.set(initial));

  it('is a reference where the theme decides, and a number where it does not', () => {
    expect([mvColor.textPrimary, mvSpace.space12]).toEqual(['var(--mv-color-text-primary)', 12]);
  });

  // 750 × 406 is twice the design's width and half its height: 16 becomes 32 wide, while the
  // radius takes the smaller scale and becomes 8. An unmeasured frame, 0 × 0, leaves 16 alone.
  it.each([
    [{ width: 390, height: 844 }, 16.64, 16.63],
    [{ width: 750, height: 406 }, 32, 8],
    [{ width: 0, height: 0 }, 16, 16],
  ])('scales 16 on %j to a width of %f and a radius of %f', (size, width, radius) => {
    screenMetrics.set(size);
    expect(mvScale.width(16)).toBeCloseTo(width, 2);
    expect(mvScale.radius(16)).toBeCloseTo(radius, 2);
  });

  it('moves in no time and evenly where nothing may move', () => {
    expect(MvMotion.resolveDuration(mvMotion.overlayEnter)).toBe(250);
    screenMetrics.set({ reducedMotion: true });
    expect(MvMotion.resolveDuration(mvMotion.overlayEnter)).toBe(0);
    expect(MvMotion.resolveCurve(mvMotion.decelerate)).toBe(linear);
  });
});
