import { useEffect } from 'react';
import { SingleFlight } from '@/core/async/single-flight';
import { pick } from '@/core/l10n/pick';
import { useHandle } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { displayedDiamondBalanceProvider } from '@/shared/asset/diamond-balance';
import { showDiamondRechargeSheet } from '@/shared/asset/diamond-recharge-sheet';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { type GiftTrouble, liveGiftSendControllerProvider } from '../send/live-gift-send-controller';

const words: Readonly<Record<GiftTrouble['type'], () => string>> = {
  tooFewDiamonds: () => pick('钻石不足', 'Not enough diamonds'),
  partlyPaid: () => pick('钻石不足', 'Not enough diamonds'),
  notForSale: () => pick('操作失败，请稍后重试', 'Operation failed, please try again later'),
  undelivered: () => pick('消息发送失败，请检查网络后重试', 'Failed to send message. Please try again.'),
};

/** Tells the viewer why a gift didn't go, and offers diamonds where they are short: once, however often they tap. */
export function useGiftTroubles(): void {
  const screen = useScreen();
  const sending = useHandle(liveGiftSendControllerProvider);
  useEffect(() => {
    const recharges = new SingleFlight();
    return sending.troubles.listen(async (trouble) => {
      if (!recharges.isRunning('recharge')) MvToast.show(screen, words[trouble.type](), { type: 'error' });
      if (trouble.type !== 'tooFewDiamonds') return;
      const hasRecharged = await recharges.run('recharge', () => openRecharge(screen));
      if (!hasRecharged || !trouble.again || !screen.isShown) return;
      const { gift, count } = trouble.again;
      for (let left = count; left > 0 && sending.hit(gift); left--);
      sending.flush();
    });
  }, [screen, sending]);
}

export const openRecharge = (screen: ScreenContext): Promise<boolean> =>
  showDiamondRechargeSheet(screen, {
    currentBalance: screen.container.read(displayedDiamondBalanceProvider),
  });
