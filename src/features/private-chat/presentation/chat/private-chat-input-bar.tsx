/*
 * Wraps the shared composer for a private chat. Each send is awaited, its outcome is turned into a
 * toast where the user is owed a reason, and the composer is told just whether the message was
 * taken.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvChatComposer } from '@/shared/chat/input/mv-chat-composer';
import type { LocalFile } from '@/shared/files/local-file';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import type { PrivateChatSendOutcome } from './private-chat-outgoing';

/** Sharp on every phone, and on its way in a moment. */
const PHOTO = { maxWidth: 2048, maxHeight: 2048, quality: 85 };

export interface PrivateChatInputBarProps {
  readonly onSendText: (text: string) => Promise<PrivateChatSendOutcome>;
  readonly onSendImage: (image: LocalFile) => Promise<PrivateChatSendOutcome>;
  /**
   * Changes only the placeholder and the composer's `disabled` flag; a send that does get through
   * is still judged by its outcome.
   */
  readonly isSendDisabled: boolean;
}

/** The chat's input, which says why somebody may write nothing now. */
export function PrivateChatInputBar({ onSendText, onSendImage, isSendDisabled }: PrivateChatInputBarProps) {
  const screen = useScreen();
  // Checking who may send can take a while, so the screen may be gone by the time the outcome
  // arrives; then no toast is shown, but the composer still gets its answer. Anything but
  // `accepted` means nothing was added to the chat.
  const isTaken = (outcome: PrivateChatSendOutcome): boolean => {
    if (screen.isShown) tellRefusal(screen, outcome);
    return outcome === 'accepted';
  };
  return (
    <MvChatComposer
      onSendText={async (text) => isTaken(await onSendText(text))}
      onSendImage={async (image) => isTaken(await onSendImage(image))}
      placeholder={
        isSendDisabled
          ? pick('当前无法发送消息', 'You cannot send messages right now')
          : pick('发消息...', 'Send a message...')
      }
      albumLabel={pick('相册', 'Album')}
      cameraLabel={pick('拍照', 'Camera')}
      photo={PHOTO}
      disabled={isSendDisabled}
    />
  );
}

/**
 * `accepted` and `rejected` pass through without a word: the first shows up in the chat itself,
 * the second covers blank text or a chat that has no channel yet.
 */
function tellRefusal(screen: ScreenContext, outcome: PrivateChatSendOutcome): void {
  if (outcome === 'blockedBySystemMute')
    MvToast.show(screen, pick('您当前的账号处于禁言中', 'Your account is currently muted'), {
      dedupeKey: 'private_chat_system_mute_send_blocked',
      replace: true,
    });
  if (outcome === 'blockedByDestroyedAccount') tellDeactivated(screen);
}

/** Also for who tries to send an old message again. */
export function tellDeactivated(screen: ScreenContext): void {
  MvToast.show(screen, pick('该用户已注销', 'This user has deactivated their account!'), {
    dedupeKey: 'private_chat_peer_account_destroyed',
    replace: true,
  });
}
