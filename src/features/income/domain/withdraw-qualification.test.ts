/*
 * Checks which account settlementAccountIn picks from short lists of one-letter ids, where a star
 * marks the default one.
 */
import { expect, it } from 'vitest';
import { type MineSettlementAccount, settlementAccountIn } from './withdraw-qualification';

it.each([
  ['the chosen one', ['a', 'b*', 'c'], 'c', 'c'],
  ['the default one when the chosen one is gone', ['a', 'b*'], 'c', 'b'],
  ['the default one when none was chosen', ['a', 'b*'], null, 'b'],
  ['the first one when there is no other', ['a', 'b'], null, 'a'],
  ['nowhere without an account', [], 'a', undefined],
])('money goes to %s', (_, names, chosen, expected) => {
  // 'b*' becomes authId 'b' with isDefault 1, while 'a' gets 0.
  const accounts = names.map(
    (name) => ({ authId: name[0], isDefault: name.endsWith('*') ? 1 : 0 }) as MineSettlementAccount,
  );
  expect(settlementAccountIn(accounts, chosen)?.authId).toBe(expected);
});
