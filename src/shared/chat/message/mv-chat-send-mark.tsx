/*
 * Turns a message's send status into a small round button: one for retrying after a failure, a
 * loading one while the message is being sent or checked, and nothing for any other status.
 */
import { pick } from '@/core/l10n/pick';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { w } from '@/uikit/foundation/design-units';
import { ChatSendStatus } from '../timeline/timeline-message';

export interface MvChatSendMarkProps {
  readonly sendStatus: number;
  /**
   * Reaches the button only after a failure; the loading one gets no handler, so a message under
   * way can't be retried from here.
   */
  readonly onRetry?: (() => void) | undefined;
}

/** Stands beside a message that is still on its way, or lets the user send it again. */
export function MvChatSendMark({ sendStatus, onRetry }: MvChatSendMarkProps) {
  if (sendStatus === ChatSendStatus.failed)
    return (
      <MvIconButton
        icon={AppSvgIcon.icRedo}
        size="small"
        circular
        style={{ iconSize: w(16) }}
        danger
        semanticLabel={pick('发送失败，点击重试', 'Message failed to send. Tap to retry')}
        onPressed={onRetry}
      />
    );
  // Holds the label for the loading button, or false when the status is neither sending nor
  // checking, as with a sent message, which then renders null.
  const waiting =
    sendStatus === ChatSendStatus.sending
      ? pick('正在发送消息', 'Sending message')
      : sendStatus === ChatSendStatus.checking &&
        pick('正在核对消息状态', 'Checking message delivery status');
  if (!waiting) return null;
  return <MvIconButton icon={null} size="small" circular loading semanticLabel={waiting} />;
}
