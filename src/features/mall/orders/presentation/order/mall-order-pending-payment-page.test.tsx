// @vitest-environment happy-dom

import { act } from 'react';
import { expect, it } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import { override } from '@/core/state/container';
import { ContainerScope } from '@/core/state/react-binding';
import { EntryContext } from '@/router/use-screen';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { MallOrderDetailRoute } from '@/shared/routes/mall-routes';
import { mountInTest } from '@/uikit/mount-in-test';
import { checkoutRepositoryProvider } from '../../../checkout/data/checkout-repository';
import { goodsRepositoryProvider } from '../../../goods/data/goods-repository';
import { orderRepositoryProvider } from '../../data/order-repository';
import { MallOrderPendingPaymentPage } from './mall-order-pending-payment-page';

/**
 * The faked pay info sleeps 100 ms before it answers, so the test has to pass time by hand to get
 * each read through.
 */
const clock = testClock();

// Both buttons are pressed while the pay info is still being read. When it arrives, the question
// whether to cancel covers the page, so paying has to stop without opening its sheet.
it('asks nobody for money whom it asks by then whether to cancel the order', async () => {
  const order = { orderNumber: '1', status: 1, orderItemDtos: [], remarks: '', actualTotal: 9, total: 9 };
  const loadOrderPayInfo = () => sleep(100).then(() => ({ orderNumbers: '1', endTime: '' }));
  const { stack, screen } = openTestStack(MallOrderDetailRoute.at({ orderId: '1' }), [
    override(orderRepositoryProvider, () => ({ loadOrderDetail: async () => order }) as never),
    override(checkoutRepositoryProvider, () => ({ loadOrderPayInfo }) as never),
    override(goodsRepositoryProvider, () => ({ loadGuessYouLike: async () => [] }) as never),
  ]);
  mountInTest(
    <ContainerScope container={screen.container}>
      <EntryContext value={stack.view.top}>
        <MallOrderPendingPaymentPage orderNumber="1" onExpired={() => {}} />
      </EntryContext>
    </ContainerScope>,
  );
  await act(() => clock.pass(1000));
  // Matches the start of the text only, as the label of the pay button goes on with the time left,
  // as in "Pay now 00:00:00".
  const press = (name: string) =>
    [...document.querySelectorAll<HTMLElement>('[role=button]')]
      .find(({ textContent }) => textContent?.startsWith(name))
      ?.click();
  // Paying goes first and gets stuck in its 100 ms read, which leaves cancelling the time to put
  // its question on top.
  await act(async () => ['Pay now', 'Cancel'].forEach(press));
  await act(() => clock.pass(1000));
  // The one overlay is the question; a pay sheet on top of it would make two.
  expect(stack.view.entries.filter(({ kind }) => kind === 'overlay')).toHaveLength(1);
});
