// @vitest-environment happy-dom
import { act } from 'react';
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { override } from '@/core/state/container';
import { ContainerScope } from '@/core/state/react-binding';
import { displayedDiamondBalanceProvider } from '@/shared/asset/diamond-balance';
import { mountInTest } from '@/uikit/mount-in-test';
import { openTestRooms } from '../../../room/state/open-test-room';
import { type GiftRepository, giftRepositoryProvider } from '../../data/gift-repository';
import type { Gift } from '../../domain/gift';
import { testGift } from '../../domain/test-gifts';
import { liveGiftSendControllerProvider } from '../send/live-gift-send-controller';
import { giftChoiceProvider } from './gift-choice';
import { useSelectedGift } from './use-selected-gift';

/**
 * Lets a test pass the seconds of a combo by hand instead of waiting for them.
 */
const clock = testClock();

const [rose, kiss] = [testGift('rose'), testGift('kiss')];
/**
 * Stands first in the list below but is locked to those outside the club, so the first proposal
 * falls on rose.
 */
const forMembers = testGift('club', { requireFanClub: true, locked: true, status: 0 });

/**
 * Written at each render of Sheet and read through selected(), so it shows what the hook answered
 * last.
 */
let selected: Gift | null = null;

function Sheet({ gifts, isMember }: { readonly gifts: readonly Gift[]; readonly isMember: boolean }) {
  selected = useSelectedGift(gifts, isMember);
  return null;
}

/**
 * Mounts the hook for a viewer with 1000 diamonds who is no member. become draws the same tree
 * again with other gifts, and unless told otherwise still without a membership.
 */
function openSheet(offered: readonly Gift[]) {
  const sent: number[] = [];
  // Notes the count of each send, so sent shows how the taps were grouped; the refusal brings no
  // new balances.
  const sendGift: GiftRepository['sendGift'] = async ({ count }) => {
    sent.push(count);
    return { outcome: 'refused', balances: [] };
  };
  const { container, inside } = openTestRooms([
    override(displayedDiamondBalanceProvider, () => 1000),
    override(giftRepositoryProvider, () => ({ sendGift }) as GiftRepository),
  ]);
  inside();
  const view = (gifts: readonly Gift[], isMember: boolean) => (
    <ContainerScope container={container}>
      <Sheet gifts={gifts} isMember={isMember} />
    </ContainerScope>
  );
  const draw = mountInTest(view(offered, false));
  return {
    container,
    sent,
    selected: () => selected?.id,
    become: (gifts: readonly Gift[], isMember = false) => draw(view(gifts, isMember)),
  };
}

it('puts no other gift under the finger when gifts or a membership are known later', () => {
  const { selected, become, container } = openSheet([forMembers, rose, kiss]);
  expect(selected()).toBe('rose');
  // Kiss now comes before rose, but the hook has already stored rose as the choice, so the order
  // no longer matters.
  become([forMembers, kiss, rose]);
  expect(selected()).toBe('rose');
  // The membership makes the club gift available without selecting it; that takes the explicit
  // choice below.
  become([forMembers, kiss, rose], true);
  expect(selected()).toBe('rose');
  act(() => container.handle(giftChoiceProvider).chooseGift('club'));
  expect(selected()).toBe('club');
});

it('sends what was tapped when the gift goes while its combo runs', async () => {
  const { sent, become, container } = openSheet([rose, kiss]);
  const sending = container.handle(liveGiftSendControllerProvider);
  await act(async () => {
    // Four taps: one goes out as a send of 1, and the other three are still held back after 5
    // seconds because the combo hasn't ended.
    for (let hit = 0; hit < 4; hit++) sending.hit(rose);
    await clock.pass(5000);
  });
  expect(sent).toEqual([1]);
  // Without rose the selected id can't match the combo's any more, so the hook ends the combo.
  // That sends the 3 held back, and 1 + 3 makes up the four taps.
  become([kiss]);
  await act(() => clock.pass(5000));
  expect(sent).toEqual([1, 3]);
  expect(container.read(liveGiftSendControllerProvider).comboGiftId).toBeNull();
});
