/*
 * Checks what saving an address does when the service fails midway, with a fake address API put in
 * place of the real one. One group of cases rejects an update and looks at whether the address is
 * added anew, another loses the answer to an add and then deletes, and the last changes the
 * account while the list is loading. What reached `addAddr` decides the outcome, so the fakes
 * record it there.
 */
import { expect, it } from 'vitest';
import { type MallApi, mallApiProvider } from '@/core/network/api/mall/mall-api';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { Container, override } from '@/core/state/container';
import { anna, openTestAccount } from '@/shared/account/open-test-account';
import { MallShippingAddress } from '../../shop/domain/address';
import { addressRepositoryProvider } from './address-repository';

const refused = new ApiException('No');

// The last column is the addrId that must reach `addAddr`; null means nothing is added and the
// save rejects with the very same error. Only a refusal together with a list that lacks '7' leads
// to an add, under '0'. A plain Error is no refusal, so the list doesn't matter there.
it.each([
  ['was deleted meanwhile', refused, [], '0'],
  ['can’t be as it is', refused, [{ addrId: '7' }], null],
  ['may have been saved', new Error('The answer was lost'), [], null],
])('an edited address that %s', async (_, failure, known, added) => {
  let newId: unknown = null;
  const address = {
    updateAddr: () => Promise.reject(failure),
    list: async () => known,
    addAddr: async ({ addrId }: { addrId: string }) => {
      newId = addrId;
      return '';
    },
  };
  const api = { address } as never as MallApi;
  const container = new Container({ overrides: [override(mallApiProvider, () => api)] });
  const edited = MallShippingAddress.fromJson({ addrId: '7', addr: '和平里7号' });
  const saving = container.read(addressRepositoryProvider).saveShippingAddress(edited);
  if (added) await saving;
  else await expect(saving).rejects.toBe(failure);
  expect(newId).toBe(added);
});

it('an address that seemed not to be saved and was deleted can be saved anew', async () => {
  const saved = new Map<string, string>();
  let isCut = true;
  const address = {
    addAddr: async ({ callNumber, addr }: { callNumber: string; addr: string }) => {
      // Keeps one entry per callNumber, so a repeat under the same number adds nothing. The entry
      // is written before the throw: the address is saved although the caller sees a failure.
      if (!saved.has(callNumber)) saved.set(callNumber, addr);
      if (isCut) throw new NetworkException('The answer was lost');
      return '';
    },
    deleteAddr: async () => null,
  };
  const api = { address } as never as MallApi;
  const container = new Container({ overrides: [override(mallApiProvider, () => api)] });
  const addresses = container.read(addressRepositoryProvider);
  const wanted = MallShippingAddress.fromJson({ addrId: '0', addr: '和平里7号' });
  await expect(addresses.saveShippingAddress(wanted)).rejects.toThrow('lost');
  await addresses.deleteShippingAddress('7');
  isCut = false;
  await addresses.saveShippingAddress(wanted);
  // The delete in between makes the repository forget the first call number, so the same `wanted`
  // goes out under a second one. With the old number the size would stay 1.
  expect(saved.size).toBe(2);
});

it('an edited address isn’t written among those of who has signed in meanwhile', async () => {
  const added: unknown[] = [];
  const address = {
    updateAddr: () => Promise.reject(refused),
    async list() {
      // The account changes after the refusal and before the add. `signIn` is declared further
      // down, which works because `list` runs only once the save is under way.
      signIn({ ...anna, id: 'ben' });
      return [];
    },
    addAddr: async (wanted: unknown) => void added.push(wanted),
  };
  const { container, signIn } = openTestAccount(anna, [
    override(mallApiProvider, () => ({ address }) as never),
  ]);
  const edited = MallShippingAddress.fromJson({ addrId: '7', addr: '和平里7号' });
  const saving = container.read(addressRepositoryProvider).saveShippingAddress(edited);
  await expect(saving).rejects.toThrow(NetworkException);
  expect(added).toEqual([]);
});
