/*
 * Checks what entered text is normalised to or refused for, the length being counted before blank
 * ends are cut.
 */
import { expect, it } from 'vitest';
import { CommunityTextImageInput } from './community-text-image-input';

/**
 * Counts as one character, though it is eleven UTF-16 units long.
 */
const family = '👨‍👩‍👧‍👦';

it.each<[entered: string, text: string | null, error: string | null]>([
  ['a\r\nb\rc\td', 'a\nb\nc    d', null],
  [family.repeat(500), family.repeat(500), null],
  [`${'字'.repeat(500)} `, null, 'tooLong'],
  ['bell\u0007', null, 'controlCharacter'],
  ['next\u0085line', null, 'controlCharacter'],
  [' \u3000\n ', null, 'empty'],
  ['\u00a0a\u3000', '\u00a0a', null],
])('%j becomes %j', (entered, text, error) => {
  expect(CommunityTextImageInput.tryNormalize(entered)).toEqual({ text, error });
});
