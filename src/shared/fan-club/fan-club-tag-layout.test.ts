/*
 * Checks the estimated measures, their lower bounds included. Level 12 needs 5.2 + 2 × 3.4 = 12,
 * so the name starts at 13 + 6 + 2 = 21. Level 1 gets the least pill of 10, and three wide
 * characters then make 20 + 24 + 5 = 49.
 */
import { expect, it } from 'vitest';
import { fanClubTagLayout } from './fan-club-tag-layout';

it.each([
  ['1', '星星糖', { levelWidth: 10, labelStart: 20, width: 49 }],
  ['12', 'abc', { levelWidth: 12, labelStart: 21, width: 44 }],
  ['1', 'a', { levelWidth: 10, labelStart: 20, width: 44 }],
  // One wide character, although it is written with two.
  ['1', '星星🍬', { levelWidth: 10, labelStart: 20, width: 49 }],
  ['', '', { levelWidth: 10, labelStart: 20, width: 44 }],
])('level %j of %j', (level, name, layout) => {
  const measured = fanClubTagLayout(level, name);
  for (const [key, value] of Object.entries(layout))
    expect(measured[key as keyof typeof layout]).toBeCloseTo(value);
});
