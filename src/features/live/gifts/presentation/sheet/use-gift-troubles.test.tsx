// @vitest-environment happy-dom
import { act } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import { override } from '@/core/state/container';
import { ContainerScope } from '@/core/state/react-binding';
import type { Entry } from '@/router/entry';
import { EntryContext } from '@/router/use-screen';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { mountInTest } from '@/uikit/mount-in-test';
import { openTestRooms } from '../../../room/state/open-test-room';
import { type GiftRepository, giftRepositoryProvider } from '../../data/gift-repository';
import { testGift } from '../../domain/test-gifts';
import { liveGiftSendControllerProvider } from '../send/live-gift-send-controller';
import { openRecharge, useGiftTroubles } from './use-gift-troubles';

/**
 * Draws nothing: mounting it is enough to run the hook, whose effect listens for troubles.
 */
function Sheet() {
  useGiftTroubles();
  return null;
}

/**
 * Mounts the hook over a plain object as screen, so that a test can change isOnTop and decide when
 * a sheet closes and with which answer.
 */
function open() {
  vi.spyOn(MvToast, 'show').mockReturnValue(undefined);
  // The repository can be empty because no gift is hit for real: one test replaces hit, the other
  // has no gift to repeat.
  const { container, inside } = openTestRooms([
    override(giftRepositoryProvider, () => ({}) as GiftRepository),
  ]);
  inside();
  const closes: ((hasBought: boolean) => void)[] = [];
  const screen = {
    container,
    isShown: true,
    isOnTop: true,
    // The promise stays pending and its resolver is kept, so closes.length counts the opened
    // sheets, and closes[0]?.(true) ends the first one with a purchase.
    open: () => new Promise<boolean>((close) => closes.push(close)),
  };
  mountInTest(
    <ContainerScope container={container}>
      <EntryContext value={{ screen } as unknown as Entry}>
        <Sheet />
      </EntryContext>
    </ContainerScope>,
  );
  return { screen, closes, sending: container.handle(liveGiftSendControllerProvider) };
}

afterEach(() => void vi.restoreAllMocks());

it('opens one sheet for diamonds, whether the viewer or a gift asks, and goes on with the gift', async () => {
  const { screen, closes, sending } = open();
  const hit = vi.spyOn(sending, 'hit').mockReturnValue(true);
  // The direct call begins the shared recharge and both troubles join it while it is pending, so
  // three requests end in one sheet.
  await act(async () => {
    void openRecharge(screen as unknown as Entry['screen']);
    sending.troubles.emit({ type: 'tooFewDiamonds', again: { gift: testGift('x'), count: 2 } });
    sending.troubles.emit({ type: 'tooFewDiamonds', again: null });
  });
  expect(closes).toHaveLength(1);
  await act(async () => closes[0]?.(true));
  // Both hits come from the trouble with count 2; the one whose again is null returns before the
  // loop. Polling is needed because the balance is refreshed between the closing and the hits.
  await expect.poll(() => hit).toHaveBeenCalledTimes(2);
});

it('says that diamonds are short, but opens nothing over what the viewer has gone on to', async () => {
  const { screen, closes, sending } = open();
  const refuse = () => act(async () => sending.troubles.emit({ type: 'tooFewDiamonds', again: null }));
  // A covered screen still gets the toast but no sheet. The second refusal, on top again, opens
  // one, which shows that the first attempt hasn't kept the single flight occupied.
  screen.isOnTop = false;
  await refuse();
  expect([closes.length, vi.mocked(MvToast.show).mock.calls.length]).toEqual([0, 1]);
  screen.isOnTop = true;
  await refuse();
  expect(closes).toHaveLength(1);
});
