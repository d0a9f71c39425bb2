/*
 * Pins how the switch's value is read: case and outer spaces don't count, numbers other than 0 are
 * on, and what can't be understood is off.
 */
import { expect, test } from 'vitest';
import { parsePrivateChatSwitch } from './private-chat-switch';

// A quoted `"yes"` is off, though the same word inside an object is on.
test.each([
  [' TRUE ', true],
  ['1', true],
  ['2', true],
  ['on', true],
  ['off', false],
  ['0', false],
  ['', false],
  [null, false],
  ['{"enabled":"yes"}', true],
  ['{"enable":1}', true],
  ['{"open":false}', false],
  ['{"enabled":null,"open":true}', true],
  ['[true]', false],
  ['perhaps', false],
  ['"yes"', false],
])('%j is %s', (value, isOn) => {
  expect(parsePrivateChatSwitch(value)).toBe(isOn);
});
