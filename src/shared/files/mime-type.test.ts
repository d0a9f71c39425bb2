/*
 * Checks when `nameFor` keeps a name and when it gives it another ending, including a missing
 * ending and an unknown type.
 */
import { expect, it } from 'vitest';
import { nameFor } from './mime-type';

it.each([
  ['image/jpeg', 'photo.webp', 'photo.jpg'],
  ['image/jpeg', 'photo.JPEG', 'photo.JPEG'],
  ['image/png', 'a.b.png', 'a.b.png'],
  ['image/jpeg', 'photo', 'photo.jpg'],
  ['', 'photo.heic', 'photo.heic'],
])('a file of %j that was called %s is called %s', (mime, before, after) => {
  expect(nameFor(mime, before)).toBe(after);
});
