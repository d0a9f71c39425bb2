/*
 * Reads the texts in Chinese and English and then through an app's resolver, relying on both being
 * looked up anew at each reading.
 */
import { afterEach, expect, it } from 'vitest';
import { setLanguage } from '@/core/l10n/pick';
import { configureMvUIKit } from '../config/mv-uikit-config';
import { MvUikitTexts } from './mv-uikit-texts';

// Only the resolver is put back. The language stays as the last test left it, so each test sets
// its own.
afterEach(() => configureMvUIKit({ textResolver: () => null }));

it.each([
  ['zh', '确认', '10积分', ['日', '一', '二', '三', '四', '五', '六'], '2026年2月', '2026年'],
  ['en', 'Confirm', '10 points', ['S', 'M', 'T', 'W', 'T', 'F', 'S'], 'February 2026', '2026'],
] as const)('speaks %s', (language, confirm, points, days, month, year) => {
  setLanguage(language);
  expect(MvUikitTexts.confirm).toBe(confirm);
  expect(`10${MvUikitTexts.pointsSuffix}`).toBe(points);
  expect(MvUikitTexts.datePickerWeekdayLabels).toEqual(days);
  // `Date` counts months from 0, so 1 is February.
  expect(MvUikitTexts.formatDatePickerMonthYear(new Date(2026, 1, 28))).toBe(month);
  expect(MvUikitTexts.formatDatePickerYear(2026)).toBe(year);
});

it('takes the text that the app gives', () => {
  configureMvUIKit({ textResolver: (key) => (key === 'retry' ? 'Again' : null) });
  setLanguage('en');
  expect([MvUikitTexts.retry, MvUikitTexts.empty]).toEqual(['Again', 'No content yet']);
});
