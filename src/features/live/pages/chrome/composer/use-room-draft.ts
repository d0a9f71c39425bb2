/*
 * Joins the room's draft with what may stop it from being sent: a mute of the account or of this
 * room, a cool-down, or a send still on its way. The text itself is taken out and put back by
 * sendDraft; here failures become answers, and the input closes when nothing is left.
 */
import { useCallback, useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { useContainer } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { isMutePeriodExpiredLocally } from '@/shared/account/user-mute-detail';
import { useChatInput } from '@/shared/chat/input/use-chat-input';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { chatSenderProvider } from '../../../chat/speech/chat-sender';
import { ownMuteProvider } from '../../../room/state/own-mute';
import { provideTypedInRoom } from '../../../room/visit/typed-in-room';
import { useInVisit } from '../../../room/visit/use-visit';
import { insertWhole, sendDraft } from './chat-edits';

const chatDraftProvider = provideTypedInRoom('chatDraft');

/** What the user writes in the room's chat, and its way there. */
export function useRoomDraft() {
  const screen = useScreen();
  const container = useContainer();
  const [draft] = useState(() => container.handle(chatDraftProvider));
  const input = useChatInput(draft);
  const isCoolingDown = useInVisit(chatSenderProvider, (sender) => sender.isCoolingDown);

  const tellTooLong = useCallback(
    () => MvToast.show(screen, pick('最多输入50个字', 'Maximum 50 characters')),
    [screen],
  );

  const insert = (piece: string) => {
    if (!insertWhole(draft, piece)) tellTooLong();
  };

  const mayTalk = () => {
    const profile = container.read(currentUserProfileProvider);
    // The account's mute comes first and gives the words when both apply; one whose period has
    // already run out locally doesn't count.
    const isAccountMuted = profile?.muted && !isMutePeriodExpiredLocally(profile);
    if (!isAccountMuted && !container.handle(ownMuteProvider).hinders()) return true;
    const words = isAccountMuted
      ? pick('您当前的账号处于禁言中', 'Your account is currently muted')
      : pick('本场直播禁言中', 'This live session is muted');
    MvToast.show(screen, words);
    return false;
  };

  const [isSending, send] = useOneAtATime(async () => {
    // Somebody muted is told so even during the cool-down; the cool-down itself ends the attempt
    // without a word.
    if (!mayTalk() || isCoolingDown) return;
    const sender = container.handle(chatSenderProvider);
    // The catch must answer false instead of throwing: sendDraft empties the field before it
    // waits, and puts the text back only after an answer.
    const isDone = await sendDraft(draft, (text) =>
      sender.sendMessage(screen, text).catch((error) => {
        Log.e('[LiveRoomBottomBar] 发送公屏消息异常', error);
        return false;
      }),
    );
    // A sent text alone isn't enough: with new words in the field the input stays open.
    if (isDone) input.close();
  });

  return { input, insert, send, canSend: !isCoolingDown && !isSending, tellTooLong };
}
