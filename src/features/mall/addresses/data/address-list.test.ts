/*
 * Checks that the address list stays right when readings, changes and failures overlap. Each
 * reading gets a deferred answer of its own, so a test decides which arrives when and can count
 * how many were asked for. The tests work through the container as a screen would, listening,
 * invalidating and calling the controller's methods.
 */
import { expect, it } from 'vitest';
import { type Deferred, deferred } from '@/core/async/deferred';
import { NetworkException } from '@/core/network/network-exception';
import { override } from '@/core/state/container';
import { anna, openTestAccount } from '@/shared/account/open-test-account';
import { MallShippingAddress } from '../../shop/domain/address';
import type { AddressRepository } from '../../shop/domain/repositories';
import { addressListProvider, readAddress } from './address-list';
import { addressRepositoryProvider } from './address-repository';

/** A list whose readings are answered when the test says so. */
function open(repository: Partial<AddressRepository> = {}) {
  // Kept in the order asked: answers[1] belongs to the second reading.
  const answers: Deferred<readonly MallShippingAddress[]>[] = [];
  const listShippingAddresses = () => {
    const answer = deferred<readonly MallShippingAddress[]>();
    answers.push(answer);
    return answer.promise;
  };
  // Somebody must be signed in, since a guest gets an empty list without the repository being
  // asked. The spread comes first, so the reading controlled here wins over one passed in.
  const { container } = openTestAccount(anna, [
    override(addressRepositoryProvider, () => ({ ...repository, listShippingAddresses }) as never),
  ]);
  return { container, answers };
}

it('an address is changed as it was saved last, or as it is shown when nobody can be asked', async () => {
  const { container, answers } = open();
  const read = () => readAddress(container, '7').then((address) => address?.addr);
  const at = (addr: string) => [MallShippingAddress.fromJson({ addrId: '7', addr })];

  const first = read();
  answers[0]?.resolve(at('old'));
  expect(await first).toBe('old');

  // The same step that save takes when it ends. The reading that follows also serves readAddress,
  // so answers[1] is the one to resolve.
  container.invalidate(addressListProvider);
  const afterSaving = read();
  answers[1]?.resolve(at('new'));
  expect(await afterSaving).toBe('new');

  const afterAnotherPhone = read();
  answers[2]?.resolve(at('newest'));
  expect(await afterAnotherPhone).toBe('newest');

  // readAddress notes the shown list before it asks, and falls back on that when the reading
  // fails.
  const offline = read();
  answers[3]?.reject(new Error('offline'));
  expect(await offline).toBe('newest');
});

it('a new default address stays it, though a list from before comes in later', async () => {
  const { container, answers } = open({ setDefaultShippingAddress: async () => {} });
  // list('2') gives address 1 a commonAddr of 0 and address 2 a commonAddr of 1.
  const list = (chosen: string) =>
    ['1', '2'].map((addrId) =>
      MallShippingAddress.fromJson({ addrId, commonAddr: addrId === chosen ? 1 : 0 }),
    );
  const chosen = () => container.read(addressListProvider).data?.find((one) => one.commonAddr === 1)?.addrId;
  // Listening starts the first reading, which the next line answers.
  container.listen(addressListProvider, () => {});
  answers[0]?.resolve(list('1'));
  await container.future(addressListProvider);

  await container.handle(addressListProvider).makeDefault('2');
  // Still one reading: with the list at rest, makeDefault marks the shown data itself.
  expect([chosen(), answers.length]).toEqual(['2', 1]);

  // Now a reading is under way while the default changes, and it may hold the older state.
  // makeDefault therefore asks for another, and the late list('2') must not undo the choice of
  // '1'.
  container.invalidate(addressListProvider);
  await container.handle(addressListProvider).makeDefault('1');
  answers[1]?.resolve(list('2'));
  await answers[1]?.promise;
  expect(chosen()).toBe('1');
  answers[2]?.resolve(list('1'));
  await container.future(addressListProvider);
  expect(chosen()).toBe('1');
});

it.each<[string, 'remove' | 'makeDefault']>([
  ['deleted', 'remove'],
  ['made the default one', 'makeDefault'],
])('an address that was %s is shown so, though the answer was lost', async (_, act) => {
  const lost = new NetworkException('The answer was lost');
  // A function, so that the rejection arises only in the call whose caller handles it.
  const lose = () => Promise.reject(lost);
  const { container, answers } = open({ deleteShippingAddress: lose, setDefaultShippingAddress: lose });
  container.listen(addressListProvider, () => {});
  answers[0]?.resolve([MallShippingAddress.fromJson({ addrId: '1' })]);
  await container.future(addressListProvider);
  // The caller gets the very same error, and the list is read again all the same; answers[1] is
  // that reading.
  await expect(container.handle(addressListProvider)[act]('1')).rejects.toBe(lost);
  answers[1]?.resolve([]);
  expect(await container.future(addressListProvider)).toEqual([]);
});
