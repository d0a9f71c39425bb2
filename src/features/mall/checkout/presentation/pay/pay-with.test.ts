/*
 * Checks what `payWith` makes of a payment that succeeded, depending on whether the order turns
 * out to be cancelled. Only a clear yes ends in 'expired'; a failed question or one without an
 * answer still counts as paid.
 */
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Container, override } from '@/core/state/container';
import type { ScreenContext } from '@/router/screen-context';
import { paymentResult } from '@/shared/payment/unified-payment';
import { unifiedPaymentServiceProvider } from '@/shared/payment/unified-payment-service';
import { checkoutRepositoryProvider } from '../../data/checkout-repository';
import { payWith } from './pay-with';

const time = testClock();

it.each([
  ['stands', async () => false, 'paid'],
  ['was cancelled meanwhile', async () => true, 'expired'],
  ['nobody can ask for', () => Promise.reject(new Error('offline')), 'paid'],
  ['nobody answers for', () => new Promise(() => {}), 'paid'],
])('a payment app says yes to an order that %s', async (_, isAnyCancelled, outcome) => {
  const service = { payWithMethod: async () => paymentResult('wechat', 'success') };
  const container = new Container({
    overrides: [
      override(unifiedPaymentServiceProvider, () => service as never),
      override(checkoutRepositoryProvider, () => ({ isAnyCancelled }) as never),
    ],
  });
  const screen = { container, isShown: false } as ScreenContext;
  // Awaited only after the clock has moved on: in the last case nothing settles until the 5000 ms
  // of patience are over. 'wechat' matters too, as 'balance' skips the question.
  const paying = payWith(screen)({ numbers: '7', amount: 6, payBefore: null }, 'wechat');
  await time.pass(5000);
  expect(await paying).toBe(outcome);
});
