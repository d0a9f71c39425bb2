/*
 * Pins the threshold: exactly 100,000 is still written out, one more is shortened.
 */
import { expect, test } from 'vitest';
import { experienceText } from './level-words';

test.each([
  [null, '0 XP'],
  [100_000, '100000 XP'],
  [100_001, '100k'],
  [123_456, '120k'],
])('%s is written %s', (growth, text) => {
  expect(experienceText(growth)).toBe(text);
});
