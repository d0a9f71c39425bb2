import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import type { SendOutcome } from '@/shared/chat/outgoing/outgoing-messages';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';

/** Answers whether a message is on its way. If not, the user hears so, and keeps what they wanted to send. */
export function isTaken(screen: ScreenContext, outcome: SendOutcome): boolean {
  if (outcome === 'accepted') return true;
  if (screen.isShown)
    MvToast.show(
      screen,
      pick('未连接到客服，请稍后重试', 'Not connected to support. Please try again later'),
      {
        type: 'error',
        replace: true,
      },
    );
  return false;
}
