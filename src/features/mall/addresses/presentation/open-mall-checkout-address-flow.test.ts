/*
 * Checks which page the checkout address flow opens for each state the address list can be in. The
 * list is overridden with a fixed state, and a fake screen notes what is pushed.
 */
import { expect, it, vi } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { AsyncValue } from '@/core/state/async-value';
import { Container, override } from '@/core/state/container';
import type { MallShippingAddress } from '../../shop/domain/address';
import { addressListProvider } from '../data/address-list';
import { openMallCheckoutAddressFlow } from './open-mall-checkout-address-flow';

/**
 * The flow looks only at how many addresses there are, so an id is enough.
 */
const home = { addrId: '1' } as MallShippingAddress;

it.each<[string, AsyncValue<readonly MallShippingAddress[]>, string | null]>([
  ['sees them at once, also while they are read anew', AsyncValue.loading([home]), 'addresses'],
  ['sees that they can’t be had', AsyncValue.error('offline'), 'addresses'],
  ['who has none writes the first one', AsyncValue.data([]), 'edit-address'],
  ['who seems to have none waits for what is being read', AsyncValue.loading([]), null],
])('who wants to choose an address %s', async (_, list, page) => {
  const container = new Container({ overrides: [override(addressListProvider, () => list)] });
  const push = vi.fn(async () => {});
  void openMallCheckoutAddressFlow({ container, isOnTop: true, push } as never);
  // Gives the flow's promises a turn to settle. A list that stays loading without entries never
  // settles, so nothing is pushed and the page is null.
  await sleep(0);
  const [to] = push.mock.calls.flat() as { location: string }[];
  // '/mall_shop/addresses?…' splits at slashes and the question mark into '', 'mall_shop',
  // 'addresses' and so on, so index 2 is the page.
  expect(to?.location.split(/[/?]/)[2] ?? null).toBe(page);
});
