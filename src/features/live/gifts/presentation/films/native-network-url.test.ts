/*
 * Checks which film addresses are moved to https and which stay as they are.
 */
import { expect, it } from 'vitest';
import { normalizeGiftEffectNativeNetworkUrl } from './native-network-url';

// 172.32 lies just past the private range, which ends at 172.31.
it.each([
  ['//a.test/x', 'https://a.test/x'],
  ['http://a.test/x', 'https://a.test/x'],
  ['http://172.32.0.1/x', 'https://172.32.0.1/x'],
  ['http://192.168.1.5/x', 'http://192.168.1.5/x'],
  ['http://localhost:5172/x', 'http://localhost:5172/x'],
  ['x.mp4', 'x.mp4'],
])('%s is played from %s', (url, expected) => {
  expect(normalizeGiftEffectNativeNetworkUrl(url)).toBe(expected);
});
