// @vitest-environment happy-dom
import { act } from 'react';
import { expect, it, vi } from 'vitest';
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

function Sheet() {
  useGiftTroubles();
  return null;
}

it('opens one sheet for diamonds, whether the viewer or a gift asks, and goes on with the gift', async () => {
  vi.spyOn(MvToast, 'show').mockReturnValue(undefined);
  const { container, inside } = openTestRooms([
    override(giftRepositoryProvider, () => ({}) as GiftRepository),
  ]);
  inside();
  const closes: ((hasBought: boolean) => void)[] = [];
  const open = () => new Promise<boolean>((close) => closes.push(close));
  const screen = { container, isShown: true, open } as unknown as Entry['screen'];
  mountInTest(
    <ContainerScope container={container}>
      <EntryContext value={{ screen } as Entry}>
        <Sheet />
      </EntryContext>
    </ContainerScope>,
  );
  const sending = container.handle(liveGiftSendControllerProvider);
  const hit = vi.spyOn(sending, 'hit').mockReturnValue(true);
  await act(async () => {
    void openRecharge(screen);
    sending.troubles.emit({ type: 'tooFewDiamonds', again: { gift: testGift('x'), count: 2 } });
    sending.troubles.emit({ type: 'tooFewDiamonds', again: null });
  });
  expect(closes).toHaveLength(1);
  await act(async () => closes[0]?.(true));
  await expect.poll(() => hit).toHaveBeenCalledTimes(2);
  vi.restoreAllMocks();
});
