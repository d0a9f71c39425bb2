import { withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import { imPrivateApiProvider } from '@/core/network/api/im/im-private-api';
import type { Container } from '@/core/state/container';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import { isMutePeriodExpiredLocally } from '@/shared/account/user-mute-detail';
import { OutgoingMessages, type SendOutcome } from '@/shared/chat/outgoing/outgoing-messages';
import type { ChatTimeline } from '@/shared/chat/timeline/chat-timeline';
import { privateChatImServiceProvider } from '@/shared/im/chat/private-chat-im-service';
import { unsentMessagesProvider } from '../../data/unsent-messages';
import {
  type PrivateChatContent,
  type PrivateChatMessageEntity,
  PrivateChatSensitivePhraseGuard,
} from '../../domain/private-chat-message';
import type { PrivateChatState } from './private-chat-state';

type Refusal = 'blockedBySystemMute' | 'blockedByDestroyedAccount';
export type PrivateChatSendOutcome = SendOutcome<Refusal>;

/** Whatever is written meanwhile waits for it. */
const CHECK_MS = 3000;

interface OpenChat {
  readonly state: PrivateChatState;
  /** The messaging cloud's name for the conversation, as soon as it is known; null when it can't be had. */
  channel(): Promise<string | null>;
  /** Asks the service how the two stand to each other now. Never fails. */
  refreshRelation(): Promise<void>;
  /** Answers whether there is a connection, if need be after a moment. */
  waitUntilConnected(): Promise<boolean>;
}

/** What the user writes to somebody, and what may keep it from going out. */
export function privateChatOutgoing(
  container: Container,
  chat: OpenChat,
  timeline: ChatTimeline<PrivateChatContent>,
): OutgoingMessages<PrivateChatContent, Refusal> {
  /** The service bans for a time, and doesn't say when it is over. */
  const isMuted = async () => {
    const profile = container.read(currentUserProfileProvider);
    if (!profile?.muted || !isMutePeriodExpiredLocally(profile)) return profile?.muted ?? false;
    await container.read(currentUserActionsProvider).refreshUser({ force: true });
    return container.read(currentUserProfileProvider)?.muted ?? false;
  };

  /** Who isn't followed back may write only a little until there is an answer. The service counts. */
  const isWithinQuota = async (channelId: string, { id }: PrivateChatMessageEntity) => {
    const { mutualFollowing, targetUserId } = chat.state;
    if (mutualFollowing) return true;
    try {
      const asking = container.read(imPrivateApiProvider).checkMessageSend({ targetUserId });
      const check = await withTimeOut(asking, CHECK_MS);
      if (check?.allowed !== false) return true;
      outgoing.change(channelId, id, { isOverQuota: true });
      return false;
    } catch (error) {
      Log.w('[PrivateChatNotifier] 私聊发送额度检查失败，放行本次发送', error);
      return true;
    }
  };

  const outgoing: OutgoingMessages<PrivateChatContent, Refusal> = new OutgoingMessages(container, {
    timeline,
    unsent: container.handle(unsentMessagesProvider),
    channel: () => chat.channel(),
    refusal: async () => {
      if (await isMuted()) return 'blockedBySystemMute';
      return chat.state.peerAccountDestroyed ? 'blockedByDestroyedAccount' : null;
    },
    isWelcome: async (message) => {
      if (isForbidden(message)) return false;
      const [isConnected] = await Promise.all([chat.waitUntilConnected(), chat.refreshRelation()]);
      return isConnected && !chat.state.blockedByMe && !chat.state.blockedMe;
    },
    isAllowed: isWithinQuota,
    send: (channelId, { id, type, content }) => {
      const chats = container.read(privateChatImServiceProvider);
      return type === 'text'
        ? chats.sendText(channelId, content, id)
        : chats.sendImage(channelId, content, id);
    },
    folder: 'private-chat',
    name: 'PrivateChatNotifier',
  });
  return outgoing;
}

/** It never goes out, however often it is tried. */
export const isForbidden = ({ type, content }: PrivateChatMessageEntity): boolean =>
  type === 'text' && PrivateChatSensitivePhraseGuard.containsSensitivePhrase(content);
