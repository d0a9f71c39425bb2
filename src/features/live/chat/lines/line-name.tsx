import { useContainer } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { tapTarget } from '@/uikit/tap-surface/tap-target';
import { focusChatInputSignal } from '../../room/signals/focus-chat-input';
import { openUserCardSignal } from '../../room/signals/open-user-card';
import type { ChatMessage } from '../domain/chat-message';
import { mentionOf } from '../domain/mentions';

const HOLD_MS = 350;

interface LineNameProps {
  readonly line: ChatMessage;
  readonly className: string | undefined;
  /** As it is drawn; the user's own is another word. */
  readonly children: string;
}

/** A name in the chat: a tap opens the card of its owner, holding it speaks to them. Staff of the platform have no card. */
export function LineName({ line, className, children }: LineNameProps) {
  const container = useContainer();
  const screen = useScreen();
  const { senderId: userId, senderName, isSelf, isStaff, userLevel } = line;
  if (!userId || isStaff) return <span className={className}>{children}</span>;
  const nickName = senderName ?? '';
  const open = () => {
    const level = userLevel ?? 0;
    container.handle(openUserCardSignal).post({ screen, userId, nickName, level });
  };
  const speakTo = () => {
    const ownName = isSelf ? container.read(currentUserProfileProvider)?.nickName : null;
    const mention = mentionOf(ownName?.trim() || nickName);
    if (mention) container.handle(focusChatInputSignal).post({ mention });
  };
  // A list that never stands still is no way for the tab key; everybody's card is in the list of viewers, too.
  const target = tapTarget({ onTap: open, onLongPress: speakTo, longPressMs: HOLD_MS });
  return (
    <span {...target} tabIndex={-1} className={className}>
      {children}
    </span>
  );
}
