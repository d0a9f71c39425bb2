import { useEffect } from 'react';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useInVisit } from '../../../room/visit/use-visit';
import type { Gift } from '../../domain/gift';
import { resolveSelectedGift } from '../../domain/gift-selection';
import { liveGiftSendControllerProvider } from '../send/live-gift-send-controller';
import { giftChoiceProvider } from './gift-choice';

/** The gift that the next tap gives. Only the viewer puts another one in its place. */
export function useSelectedGift(offered: readonly Gift[], isMember: boolean): Gift | null {
  const choosing = useHandle(giftChoiceProvider);
  const sending = useHandle(liveGiftSendControllerProvider);
  const choice = useWatch(giftChoiceProvider);
  const comboId = useInVisit(liveGiftSendControllerProvider, ({ comboGiftId }) => comboGiftId);
  const selected = resolveSelectedGift(choice, offered, isMember);
  const selectedId = selected?.id ?? null;

  // The first one is proposed once. Gifts or a membership that are known only later change nothing under the finger.
  useEffect(() => {
    if (choice.isOpen && selectedId !== null) choosing.chooseGift(selectedId);
  }, [choice.isOpen, selectedId, choosing]);

  // Whatever has taken the combo's button away: nobody else would send what was tapped last.
  useEffect(() => {
    if (comboId !== null && comboId !== selectedId) sending.endCombo();
  }, [comboId, selectedId, sending]);

  return selected;
}
