/*
 * Checks that an address begins with exactly one slash, whatever slashes, backslashes or white
 * space its location began with, and still names the device.
 */
import { expect, it } from 'vitest';
import { addressOfLocation } from './addresses';

it.each([
  ['/mine?tab=1', '/mine?tab=1&device=b'],
  ['//evil.example/x', '/evil.example/x?device=b'],
  ['/\\evil.example', '/evil.example?device=b'],
  ['/\t/evil.example', '/evil.example?device=b'],
  ['javascript:alert(1)', '/javascript:alert(1)?device=b'],
])('%j has an address of the app’s own', (location, address) => {
  expect(addressOfLocation(location, '?device=b')).toBe(address);
});
