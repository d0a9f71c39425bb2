/*
 * Asks in a dialog, removes the line through the cart's edits and then confirms with a toast. The
 * three steps run as one guarded task.
 */
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useHandle } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { cartEditsProvider } from '../data/cart';

/** Takes a line out of the cart, if the user is sure. */
export function useRemoval(): (basketId: string) => Promise<void> {
  const screen = useScreen();
  const edits = useHandle(cartEditsProvider);
  const [, remove] = useOneAtATime(async (basketId: string) => {
    const isSure = await MvDialog.show(screen, pick('移除商品', 'Remove item'), {
      variant: 'mallGradient',
      message: pick('要从购物车中移除该商品吗？', 'Remove this item from your cart?'),
    });
    if (!isSure) return;
    await edits.remove([basketId]);
    // The screen may have gone while the removal was awaited. If the removal throws, this line
    // isn't reached and nothing is confirmed.
    if (screen.isShown) MvToast.show(screen, pick('已删除', 'Removed'));
  });
  return remove;
}
