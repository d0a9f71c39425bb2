/*
 * Hands `unlessDone` a failure together with a check of whether the act is done, and looks at
 * whether null comes out or the failure is thrown on.
 */
import { expect, it } from 'vitest';
import { ApiException } from './api-exception';
import { NetworkException } from './network-exception';
import { unlessDone } from './unless-done';

const lost = new NetworkException('The line is cut');
const twice = new ApiException('已退出');
const yes = async () => true;
const no = async () => false;

it.each([
  ['done, though the answer got lost', lost, yes, null],
  ['done, though not twice', twice, yes, null],
  ['not done', lost, no, lost],
  ['not done as far as anybody can see', lost, () => Promise.reject(lost), lost],
  ['not done for somebody who has signed out', NetworkException.cancelled(), yes, 'cancelled'],
])('an act is %s', async (_, failure, isDone, expected) => {
  // A cancellation is compared by a word, the others by identity: the very failure that went in
  // has to come out.
  const outcome = await unlessDone(isDone)(failure).catch((error) =>
    NetworkException.isCancelled(error) ? 'cancelled' : error,
  );
  expect(outcome).toBe(expected);
});
