/*
 * Checks which field wins when user records name the same thing differently, and what blank or
 * null values become.
 */
import { expect, it } from 'vitest';
import {
  isValidPrettyNoValue,
  readAvatarUrlOrPic,
  readGender,
  readIsVip,
  readRegion,
} from './user-field-readers';

it('falls back from name to name, past null but not past 0', () => {
  expect(readIsVip({ isVip: 0, levelType: 3 })).toBe(0);
  expect(readIsVip({ isVip: null, levelType: 3 })).toBe(3);
  expect(readIsVip({})).toBe(0);
  expect(readAvatarUrlOrPic({ avatarUrl: 'a' })).toBe('a');
});

// Only the texts '1', 'M', '0' and 'F' count as a sex, so the number 1 gives 0.
it.each([
  [{ gender: 2, sex: 'M' }, 2],
  [{ gender: null, sex: 'M' }, 1],
  [{ sex: '0' }, 2],
  [{ sex: 1 }, 0],
  [{ sex: 'X' }, 0],
])('gender of %j', (json, gender) => expect(readGender(json)).toBe(gender));

// Blank and null parts vanish, and the rest is trimmed and joined without a separator.
it.each([
  [{ region: ' 上海 ', province: '广东省' }, '上海'],
  [{ region: '  ', province: '广东省', city: ' 深圳市', district: null }, '广东省深圳市'],
  [{ region: null, city: ' ' }, null],
])('region of %j', (json, region) => expect(readRegion(json)).toBe(region));

it('a blank premium number is none', () => {
  expect([null, ' ', ' 888 '].map(isValidPrettyNoValue)).toEqual([false, false, true]);
});
