/*
 * Checks how a cart becomes a checkout: which basket ids go in and which delivery each shop and
 * station gets. The table runs one expectation over several carts, and a separate test covers the
 * null result.
 */
import { expect, it } from 'vitest';
import { emptyCart, type MallCartLine } from '../../shop/domain/cart';
import { buildMallCartCheckoutSnapshot } from './checkout-snapshot';

/**
 * Bare defaults that can be bought, all of shop 7 with stationId '0'; fields left out are
 * undefined, so a case names just what it is about.
 */
const line = (basketId: string, change: Partial<MallCartLine> = {}) =>
  ({ basketId, shopId: '7', stationId: '0', checked: true, isOffered: true, ...change }) as MallCartLine;

// Title, lines, expected ids, expected deliveries. Arrays are compared in order, so the deliveries
// must follow the first line of each station.
it.each<[string, MallCartLine[], string[], [station: string, dvyType: number][]]>([
  ['a shop sends', [line('a'), line('b')], ['a', 'b'], [['0', 1]]],
  [
    'a station is a place of its own',
    [line('a'), line('b', { stationId: '12' })],
    ['a', 'b'],
    [
      ['0', 1],
      ['12', 2],
    ],
  ],
  [
    'within the city as soon as one line can be brought',
    [
      line('a', { stationId: '12', shopSameCityDelivery: true }),
      line('b', { stationId: '12', shopSameCityDelivery: true, cityDelivery: true }),
      line('c', { stationId: '12', shopSameCityDelivery: true }),
    ],
    ['a', 'b', 'c'],
    [['12', 4]],
  ],
  [
    'what isn’t checked, isn’t sold or goes with another line stays',
    [
      line('a', { checked: false }),
      line('b', { isOffered: false }),
      line('c', { isComboChild: true }),
      line('d'),
    ],
    ['d'],
    [['0', 1]],
  ],
])('%s', (_, lines, basketIds, deliveries) => {
  expect(buildMallCartCheckoutSnapshot({ ...emptyCart, lines })).toEqual({
    basketIds,
    deliveries: deliveries.map(([stationId, dvyType]) => ({ shopId: '7', stationId, dvyType })),
  });
});

// The one line is there but unchecked, so no basket id is left.
it('nothing to buy is no checkout', () => {
  expect(buildMallCartCheckoutSnapshot({ ...emptyCart, lines: [line('a', { checked: false })] })).toBeNull();
});
