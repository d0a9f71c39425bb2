import { expect, it } from 'vitest';
import { formatTimeLeft } from './use-time-left';

it.each([
  [3_723_900, '01:02:03'],
  [93_909_000, '26:05:09'],
  [999, '00:00:00'],
  [360_000_000, '100:00:00'],
])('%i ms are %s', (ms, text) => expect(formatTimeLeft(ms)).toBe(text));
