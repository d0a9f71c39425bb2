import { expect, it } from 'vitest';
import { countdownText, shortTitle } from './card-texts';

// 6000 seconds are 100 minutes, which must stay whole. The last title loses its spaces before its
// eight characters are cut.
it('counts minutes without an end, and keeps a title of seven', () => {
  expect([0, 59, 61, 6000].map(countdownText)).toEqual(['00:00', '00:59', '01:01', '100:00']);
  expect(['一二三四五六七', ' 一二三四五六七八 '].map(shortTitle)).toEqual([
    '一二三四五六七',
    '一二三四五六七...',
  ]);
});
