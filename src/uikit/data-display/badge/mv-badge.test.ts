/*
 * Checks which counts get no label and which are cut to the maximum.
 */
import { expect, it } from 'vitest';
import { badgeLabel } from './mv-badge';

it.each([
  [undefined, null],
  [-1, null],
  [0, null],
  [7, '7'],
  [99, '99'],
  [100, '99+'],
])('shows %s as %s', (count, label) => expect(badgeLabel(count, 99)).toBe(label));
