/*
 * Checks which address the checkout takes: the chosen one, else the default, else the first, else
 * none. The address list is replaced by a fixed one that has already loaded, so the result can be
 * read at once.
 */
import { expect, it } from 'vitest';
import { AsyncValue } from '@/core/state/async-value';
import { Container, override } from '@/core/state/container';
import type { MallShippingAddress } from '../../shop/domain/address';
import { addressListProvider } from './address-list';
import { checkoutAddressProvider, chosenAddressIdProvider } from './checkout-address';

/**
 * `commonAddr` 1 marks the default: with no choice made, office wins although home stands first.
 */
const home = { addrId: '1', addr: '和平里7号', commonAddr: 0 } as MallShippingAddress;
const office = { addrId: '2', addr: '晚风路18号', commonAddr: 1 } as MallShippingAddress;

it.each([
  ['the chosen address', [home, office], '1', '和平里7号'],
  ['the chosen address as it is called now', [{ ...home, addr: '和平里9号' }, office], '1', '和平里9号'],
  ['the default one when the chosen one is gone', [office], '1', '晚风路18号'],
  ['the default one when none was chosen', [home, office], null, '晚风路18号'],
  ['the first one when there is no default', [home], null, '和平里7号'],
  ['nowhere without an address', [], '1', undefined],
])('an order goes to %s', (_, addresses, chosen, expected) => {
  const container = new Container({
    overrides: [override(addressListProvider, () => AsyncValue.data(addresses))],
  });
  // The choice is kept as an id, so a changed '1' shows its new text, and an id no longer listed
  // falls back to the default.
  if (chosen) container.handle(chosenAddressIdProvider).choose(chosen);
  expect(container.read(checkoutAddressProvider).data?.addr).toBe(expected);
});
