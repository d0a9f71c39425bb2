// @vitest-environment happy-dom
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { ContainerScope } from '@/core/state/react-binding';
import { EntryContext } from '@/router/use-screen';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { LiveHomeRoute } from '@/shared/routes/live-routes';
import { mountInTest } from '@/uikit/mount-in-test';
import { roomProvider } from '../../../room/state/room';
import { currentVisitProvider } from '../../../room/visit/current-visit';
import type { LiveTicketOption } from '../../domain/live-ticket-option';
import { LiveTicketPurchaseDialog } from './live-ticket-purchase-dialog';

/**
 * Priced in CASH, so the purchase skips the diamond balance and this test needs no wallet.
 */
const offer: LiveTicketOption = {
  configId: '2',
  ticketTypeCode: 'SINGLE',
  ticketTypeName: '',
  payAssetCode: 'CASH',
  payAssetAmount: 30,
  diamondPrice: 0,
};

it('sells no ticket for a broadcast that ends while the viewer is about to pay', async () => {
  const { stack, screen } = openTestStack(LiveHomeRoute.at());
  const { container } = screen;
  container.handle(currentVisitProvider).begin('audience', '7');
  // Stays open until the test resolves it, which leaves a gap between the tap and the payment in
  // which the broadcast can end.
  const offers = deferred<readonly LiveTicketOption[]>();
  const readOffers = vi.fn(() => offers.promise);
  const buy = vi.fn(async () => true);
  mountInTest(
    <ContainerScope container={container}>
      <EntryContext value={stack.view.top}>
        <LiveTicketPurchaseDialog
          offers={[offer]}
          isLetIn={async () => false}
          readOffers={readOffers}
          buy={buy}
        />
      </EntryContext>
    </ContainerScope>,
  );
  // Found by its English label, which the dialog shows for an offer that isn't monthly.
  const button = [...document.querySelectorAll<HTMLElement>('[role=button]')].find(
    ({ textContent }) => textContent === 'Buy ticket',
  );
  await act(async () => button?.click());
  // Proves that the purchase has got past its first checks and is now waiting for the offers.
  // Without this the test could pass with a purchase that never began.
  expect(readOffers).toHaveBeenCalled();
  await act(async () => container.handle(roomProvider).change('broadcast over'));
  // The same offer comes back, so the price check would let it through. Only the check that the
  // dialog is still shown keeps `buy` from being called.
  await act(async () => offers.resolve([offer]));
  expect([screen.isShown, buy.mock.calls.length]).toEqual([false, 0]);
});
