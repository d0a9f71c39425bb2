/*
 * Runs `purchaseTicket` through a table of scenes and checks how each ends, how often a recharge
 * was offered and how often `buy` was called. `buyIn` builds the container, screen and callbacks
 * from a scene, whose missing parts fall back to a purchase that succeeds.
 */
import { expect, it, vi } from 'vitest';
import { assetWalletApiProvider } from '@/core/network/api/asset/asset-wallet-api';
import { ApiException } from '@/core/network/api-exception';
import { Container, override } from '@/core/state/container';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { displayedDiamondBalanceProvider } from '@/shared/asset/diamond-balance';
import type { LiveTicketOption } from '../../domain/live-ticket-option';
import { purchaseTicket } from './ticket-purchase';

/**
 * The price of 30 equals the default balance in `buyIn`, so the plain scene tests the exact limit.
 */
const seen: LiveTicketOption = {
  configId: '2',
  ticketTypeCode: 'SINGLE',
  ticketTypeName: '',
  payAssetCode: 'DIAMOND',
  payAssetAmount: 30,
  diamondPrice: 30,
};

interface Scene {
  /**
   * Null makes the balance request throw. Left out, it is 30, since a default replaces undefined
   * but not null.
   */
  readonly balance?: number | null;
  readonly offer?: Partial<LiveTicketOption>;
  /**
   * What the second read of the offers returns. Left out, it is the wanted offer, so nothing has
   * changed.
   */
  readonly now?: readonly LiveTicketOption[];
  readonly isRecharged?: boolean;
  readonly isLetIn?: boolean;
  readonly buy?: () => Promise<boolean>;
}

async function buyIn({ balance = 30, offer, now, buy = async () => true, ...scene }: Scene) {
  const { isRecharged = false, isLetIn = false } = scene;
  const wanted = { ...seen, ...offer };
  const getBalanceDetail = async () => {
    if (balance === null) throw new Error('no line');
    return { availableBalance: balance, totalBalance: balance, frozenBalance: 0 };
  };
  const container = new Container({
    overrides: [
      override(currentUserIdProvider, () => '7'),
      override(assetWalletApiProvider, () => ({ getBalanceDetail }) as never),
    ],
  });
  // Stands in for the recharge sheet: its answer says whether the viewer took diamonds, and its
  // calls are counted as recharges.
  const open = vi.fn(async () => isRecharged);
  // `isShown` stays true, so no scene here covers a screen that closes midway.
  const screen = { container, isShown: true, isOnTop: true, open } as never as ScreenContext;
  const paid = vi.fn(buy);
  const end = await purchaseTicket(screen, wanted, {
    isLetIn: async () => isLetIn,
    readOffers: async () => now ?? [wanted],
    buy: paid,
  });
  // Whatever was paid, and whenever, shows.
  if (end.type === 'bought')
    await expect.poll(() => container.read(displayedDiamondBalanceProvider)).toBe(balance);
  return [end.type, open.mock.calls.length, paid.mock.calls.length];
}

const refused = () => Promise.reject(new ApiException('购票处理中', '1019003057'));

// Each row gives a name, a scene, the expected end, the recharges and the purchases. With a
// balance of 29.5 against a price of 30 the sheet opens once; after a yes the purchase goes on to
// `buy`, after a no it stops with none.
it.each<[string, Scene, string, number, number]>([
  ['buys with just enough diamonds', {}, 'bought', 0, 1],
  ['offers diamonds to who is short, and then goes on', { balance: 29.5, isRecharged: true }, 'bought', 1, 1],
  ['stops when they want none', { balance: 29.5 }, 'stopped', 1, 0],
  ['pays nothing when nobody knows the balance', { balance: null }, 'failed', 0, 0],
  ['pays nothing at a price that wasn’t seen', { now: [{ ...seen, payAssetAmount: 31 }] }, 'changed', 0, 0],
  [
    'nor after a recharge',
    { balance: 0, isRecharged: true, now: [{ ...seen, configId: '3' }] },
    'changed',
    1,
    0,
  ],
  ['compares diamonds with diamonds alone', { balance: 0, offer: { payAssetCode: 'CASH' } }, 'bought', 0, 1],
  ['sells nothing to who has a ticket without knowing it', { balance: 5, isLetIn: true }, 'bought', 0, 0],
  ['says what the service has refused', { buy: refused }, 'failed', 0, 1],
])('%s', async (_, scene, end, recharges, purchases) => {
  expect(await buyIn(scene)).toEqual([end, recharges, purchases]);
});
