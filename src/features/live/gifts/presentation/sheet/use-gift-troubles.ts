import { useEffect } from 'react';
import { SingleFlight } from '@/core/async/single-flight';
import { pick } from '@/core/l10n/pick';
import { provide } from '@/core/state/provider';
import { useHandle } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { refreshDiamondBalance } from '@/shared/asset/diamond-balance';
import { showDiamondRechargeSheet } from '@/shared/asset/diamond-recharge-sheet';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { type GiftTrouble, liveGiftSendControllerProvider } from '../send/live-gift-send-controller';

const words: Readonly<Record<GiftTrouble['type'], () => string>> = {
  tooFewDiamonds: () => pick('钻石不足', 'Not enough diamonds'),
  partlyPaid: () => pick('钻石不足', 'Not enough diamonds'),
  notForSale: () => pick('操作失败，请稍后重试', 'Operation failed, please try again later'),
  undelivered: () => pick('消息发送失败，请检查网络后重试', 'Failed to send message. Please try again.'),
};

/** One sheet for diamonds at a time, whether the viewer asked for it or a gift did. */
const rechargesProvider = provide('giftRecharges', () => new SingleFlight(), { keep: 'visit' });

/** Tells the viewer why a gift didn't go, and offers diamonds where they are short: once, however often they tap. */
export function useGiftTroubles(): void {
  const screen = useScreen();
  const sending = useHandle(liveGiftSendControllerProvider);
  const recharges = useHandle(rechargesProvider);
  useEffect(() => {
    return sending.troubles.listen(async (trouble) => {
      if (!recharges.isRunning('recharge')) MvToast.show(screen, words[trouble.type](), { type: 'error' });
      if (trouble.type !== 'tooFewDiamonds') return;
      const hasRecharged = await openRecharge(screen);
      if (!hasRecharged || !trouble.again || !screen.isShown) return;
      const { gift, count } = trouble.again;
      for (let left = count; left > 0 && sending.hit(gift); left--);
      sending.flush();
    });
  }, [screen, sending, recharges]);
}

/** Answers whether diamonds were bought. */
export function openRecharge(screen: ScreenContext): Promise<boolean> {
  const { container } = screen;
  return container.handle(rechargesProvider).run('recharge', async () => {
    const hasRecharged = await showDiamondRechargeSheet(screen);
    // An order that was left open may have been paid for elsewhere.
    const known = refreshDiamondBalance(container).catch(() => {});
    if (hasRecharged) await known;
    return hasRecharged;
  });
}
