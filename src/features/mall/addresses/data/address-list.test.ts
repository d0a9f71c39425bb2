import { expect, it } from 'vitest';
import { type Deferred, deferred } from '@/core/async/deferred';
import { Container, override } from '@/core/state/container';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { MallShippingAddress } from '../../shop/domain/address';
import { addressListProvider, readAddress } from './address-list';
import { addressRepositoryProvider } from './address-repository';

it('an address is changed as it was saved last, or as it is shown when nobody can be asked', async () => {
  const answers: Deferred<readonly MallShippingAddress[]>[] = [];
  const repository = {
    listShippingAddresses() {
      const answer = deferred<readonly MallShippingAddress[]>();
      answers.push(answer);
      return answer.promise;
    },
  };
  const container = new Container({
    overrides: [
      override(addressRepositoryProvider, () => repository as never),
      override(currentUserIdProvider, () => 'anna'),
    ],
  });
  const read = () => readAddress(container, '7').then((address) => address?.addr);
  const at = (addr: string) => [MallShippingAddress.fromJson({ addrId: '7', addr })];

  const first = read();
  answers[0]?.resolve(at('old'));
  expect(await first).toBe('old');

  container.invalidate(addressListProvider);
  const afterSaving = read();
  answers[1]?.resolve(at('new'));
  expect(await afterSaving).toBe('new');

  const afterAnotherPhone = read();
  answers[2]?.resolve(at('newest'));
  expect(await afterAnotherPhone).toBe('newest');

  const offline = read();
  answers[3]?.reject(new Error('offline'));
  expect(await offline).toBe('newest');
});
