/*
 * Checks that cutting keeps whole graphemes: after 49 characters the family emoji is dropped,
 * after 48 it still fits.
 */
import { expect, it } from 'vitest';
import { LiveChatInputLength } from './live-chat-input-length';

it.each([
  ['字'.repeat(51), 50],
  ['😀'.repeat(26), 25],
  [`${'字'.repeat(49)}👨‍👩‍👧`, 49],
  [`${'字'.repeat(48)}👨‍👩‍👧`, 49],
  [`${'字'.repeat(48)}🇨🇳`, 49],
  [`a\n${'b'.repeat(60)}`, 50],
])('cuts %s without breaking an emoji', (text, units) => {
  const segments = [...new Intl.Segmenter().segment(text)].slice(0, units);
  expect(LiveChatInputLength.truncate(text)).toBe(segments.map(({ segment }) => segment).join(''));
});
