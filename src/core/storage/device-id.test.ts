/*
 * Checks which addresses name a device and which fall back to `a`, and that stored names of
 * different devices stay apart.
 */
import { expect, test } from 'vitest';
import { deviceIdOf, nameOnDevice } from './device-id';

test.each([
  ['', 'a'],
  ['?device=b', 'b'],
  ['?tab=1&device=phone-2', 'phone-2'],
  ['?device=', 'a'],
  ['?device=B', 'a'],
  ['?device=a.b', 'a'],
  ['?device=../x', 'a'],
  [`?device=${'x'.repeat(32)}`, 'x'.repeat(32)],
  [`?device=${'x'.repeat(33)}`, 'a'],
])('%s is device %s', (search, device) => {
  expect(deviceIdOf(search)).toBe(device);
});

test('no device can name what belongs to another', () => {
  // The names are `morvane.a.b.x` and `morvane.a-b.x`: a device may hold hyphens but no dot, so
  // its end stays unambiguous.
  expect(nameOnDevice('b.x', 'a')).not.toBe(nameOnDevice('x', 'a-b'));
  expect(nameOnDevice('cache', 'a')).toBe('morvane.a.cache');
});
