/*
 * Checks where resolveVideoStage puts pictures of various shapes on a tall and a small page, by
 * their upper and lower edges.
 */
import { expect, it } from 'vitest';
import { resolveVideoStage, type StagePage } from './video-stage-layout';

/**
 * On this page the progress bar runs from 686 to 712, the edges that the upright films end on.
 */
const tall: StagePage = { width: 375, height: 812, safeTop: 44, safeBottom: 34 };
const small: StagePage = { width: 320, height: 568, safeTop: 0, safeBottom: 0 };

// The square film on the small page would span 124 to 444 and cut the drama's words at 409 to 466,
// so it moves down to end at 466.
it.each<[string, number | null, StagePage, top: number, bottom: number]>([
  ['a narrow film fills the screen down to the bar', 0.45, tall, 0, 712],
  ['an upright one stands between the clock and the bar', 9 / 16, tall, 44, 686],
  ['so does one of which nothing is known', null, tall, 44, 686],
  ['and one that talks nonsense', Number.POSITIVE_INFINITY, tall, 44, 686],
  ['a square one stands in the middle', 1, tall, 218.5, 593.5],
  ['a lying one hangs a little above it', 16 / 9, tall, 210.38, 421.32],
  ['what would run through the words moves to their foot', 1, small, 146, 466],
])('%s', (_, ratio, page, top, bottom) => {
  const stage = resolveVideoStage(ratio, page);
  expect(stage.top).toBeCloseTo(top, 1);
  expect(stage.top + stage.height).toBeCloseTo(bottom, 1);
  // Equal space on both sides, also for a picture wider than the page.
  expect(stage.left * 2 + stage.width).toBeCloseTo(page.width, 5);
});
