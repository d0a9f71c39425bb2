/*
 * Checks what `BalancePayment` concludes when the answer to a payment is lost and the order is
 * asked about again. The mocked `payOrder` fails once and then keeps reporting `havePay`.
 */
import { expect, it, vi } from 'vitest';
import { payApiProvider } from '@/core/network/api/pay/pay-api';
import { NetworkException } from '@/core/network/network-exception';
import { Container, override } from '@/core/state/container';
import { BalancePayment } from './balance-payment';
import type { UnifiedBalancePaymentContext } from './unified-payment';

it.each([
  ['the money has gone', true, null],
  ['nothing was paid', false, 'no line'],
])('a lost answer is asked for: %s', async (_, havePay, said) => {
  const lost = new NetworkException('no line');
  const payOrder = vi.fn().mockRejectedValueOnce(lost).mockResolvedValue({ havePay });
  const container = new Container({ overrides: [override(payApiProvider, () => ({ payOrder }) as never)] });
  const payment = new BalancePayment(container, {
    orderNumbers: '7',
    payEntry: 0,
  } as UnifiedBalancePaymentContext);
  expect(await payment.pay('123456').catch((error) => error.message)).toBe(said);
  // When paid, the outcome is already settled; otherwise it is still unclear, so this asks once
  // more, which the lasting mock answer allows.
  expect(await payment.isPaid()).toBe(havePay);
});
