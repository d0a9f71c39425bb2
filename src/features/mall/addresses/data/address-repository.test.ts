import { expect, it } from 'vitest';
import { type MallApi, mallApiProvider } from '@/core/network/api/mall/mall-api';
import { ApiException } from '@/core/network/api-exception';
import { Container, override } from '@/core/state/container';
import { MallShippingAddress } from '../../shop/domain/address';
import { addressRepositoryProvider } from './address-repository';

const refused = new ApiException('No');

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
