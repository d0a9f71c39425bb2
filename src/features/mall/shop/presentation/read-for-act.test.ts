/*
 * Checks for which failures `readForAct` shows a message, and that it passes the failure on in
 * each case. The number in a row is how many messages are expected.
 */
import { expect, it, vi } from 'vitest';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { AsyncValue } from '@/core/state/async-value';
import { Container } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { readForAct } from './read-for-act';

it.each<[string, Error, number]>([
  ['a lost line, which is there again', new NetworkException('No answer'), 1],
  ['a service that can’t answer', new NetworkException('No', 503), 1],
  ['no refusal, which the repository tells', new ApiException('No'), 0],
  ['no session that has ended', new NetworkException('No', 401), 0],
  ['nothing that the last user has pressed', NetworkException.cancelled(), 0],
])('whoever presses a button hears of %s', async (_, failure, times) => {
  // The spy outlives a single case, so it is reset first; otherwise calls from earlier rows would
  // be counted too.
  const told = vi.spyOn(MvToast, 'show').mockReset();
  const order = provide<AsyncValue<string>>('order', () => AsyncValue.error(failure));
  // Only the two members that `readForAct` reads are given. `isShown` must be true, as a hidden
  // screen gets no message.
  const screen = { container: new Container(), isShown: true } as never;
  // `toBe` asks for the very same error object, not a wrapped one.
  await expect(readForAct(screen, order)).rejects.toBe(failure);
  expect(told).toHaveBeenCalledTimes(times);
});
