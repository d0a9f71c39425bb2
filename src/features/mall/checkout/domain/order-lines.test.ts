/*
 * Checks on confirmations of one shop which card carries the shipping cost, and which orders can
 * have an invoice.
 */
import { expect, it } from 'vitest';
import type { MallOrderConfirmation, MallOrderConfirmLine } from '../../shop/domain/confirmation';
import { canHaveInvoice, orderLineCards } from './order-lines';

/**
 * An entry makes a line of two pieces, so a delivery amount of 5 shows as 10. The shop's own 8
 * appears if no line has an amount; 0 is an amount, null isn't.
 */
const of = (deliveries: (number | null)[], change: Partial<MallOrderConfirmation> = {}) => {
  const lines = deliveries.map((deliveryAmount) => ({ deliveryAmount, quantity: 2 }) as MallOrderConfirmLine);
  const shop = { shopId: '1', stationId: '0', remarks: '', transFee: 8, actualTotal: 10, lines };
  return { mold: 0, shopGroups: [shop], ...change } as MallOrderConfirmation;
};

it.each([
  ['by the shop', [null, null], [8, null]],
  ['by the piece', [5, null], [10, null]],
  ['free by the piece', [0, 5], [0, 10]],
])('shipping %s stands where it belongs', (_, deliveries, shipping) => {
  expect(orderLineCards(of(deliveries)).map((card) => card.shipping)).toEqual(shipping);
});

it.each([
  [{}, true],
  [{ mold: 3 }, false],
  [{ shopGroups: [] }, false],
])('an order with %j can have an invoice: %s', (change, expected) => {
  expect(canHaveInvoice(of([], change))).toBe(expected);
});
