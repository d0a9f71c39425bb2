import { shortened } from '@/core/format/truncate';
import { Log } from '@/core/log/log';
import { provide } from '@/core/state/provider';
import { ImChannelType } from '../im-channel-type';
import { type ImService, imServiceProvider } from '../im-service';
import type { ImUiConversation } from '../im-ui-conversation';
import { IMAGE_SUMMARY, ImMessageProtocolCodec } from './im-message-protocol-codec';

const LONGEST_SUMMARY = 40;
const { personal } = ImChannelType;

/** A conversation of two, as a list shows it. */
export interface ImPrivateConversationSnapshot {
  /** The other side: `0_10086`. */
  readonly channelId: string;
  readonly unreadCount: number;
  /** One line, or `IMAGE_SUMMARY`; empty where there are no words. */
  readonly latestSummary: string;
  /** In milliseconds since the epoch; null without a message. */
  readonly latestTime: number | null;
  readonly muted: boolean;
}

/** What private chats ask of messaging, in their own words. */
export class PrivateChatImService {
  constructor(private readonly im: ImService) {}

  /** The newest first, those without a message last. */
  async listPersonalConversations(): Promise<readonly ImPrivateConversationSnapshot[]> {
    const found = await this.im.getAllConversations();
    return found.map(snapshotOf).sort((a, b) => (b.latestTime ?? 0) - (a.latestTime ?? 0));
  }

  /** `clientRef` comes back in every copy of the message. */
  async sendText(channelId: string, text: string, clientRef: string | null = null): Promise<void> {
    const [channel, words] = [channelId.trim(), text.trim()];
    if (!channel || !words) throw new TypeError('sendText: channelId 与 text 均不能为空');
    const message = { kind: 'text', text: words, format: 'plain', fallback: null, scene: 'private' } as const;
    await this.im.sendTextPayload(channel, personal, ImMessageProtocolCodec.encode(message, clientRef));
  }

  /** A picture that the service has already. */
  async sendImage(channelId: string, imageUrl: string, clientRef: string | null = null): Promise<void> {
    const [channel, url] = [channelId.trim(), imageUrl.trim()];
    if (!channel || !url) throw new TypeError('sendImage: channelId 与 imageUrl 均不能为空');
    const unknown = { thumbUrl: null, mime: null, size: null, width: null, height: null };
    const message = { kind: 'image', url, ...unknown, fallback: null, scene: 'private' } as const;
    await this.im.sendTextPayload(channel, personal, ImMessageProtocolCodec.encode(message, clientRef));
  }

  deleteConversation(channelId: string): Promise<boolean> {
    return this.im.deleteConversation(channelId, personal);
  }

  clearConversationUnread(channelId: string): Promise<void> {
    return this.im.updateConversationRedDot(channelId, personal, 0);
  }

  /** 0 without a message, and when it can't be known. */
  async getConversationLastMsgSeq(channelId: string): Promise<number> {
    try {
      return (await this.im.getConversation(channelId, personal))?.lastMsgSeq ?? 0;
    } catch (error) {
      Log.w(`[PrivateChatImService] 读取 lastMsgSeq 失败 channelId=${channelId}`, error);
      return 0;
    }
  }

  /** For this user only. */
  clearChannelMessages(channelId: string): Promise<void> {
    return this.im.clearChannelMessages(channelId, personal);
  }

  /** For this user only. */
  deleteMessageByClientMsgNo(clientMsgNo: string): Promise<void> {
    return this.im.deleteMessageByClientMsgNo(clientMsgNo);
  }
}

const snapshotOf = (found: ImUiConversation): ImPrivateConversationSnapshot => ({
  channelId: found.channelId,
  unreadCount: found.unreadCount,
  latestSummary: summaryOf(found),
  latestTime: found.lastMsgTimestamp > 0 ? found.lastMsgTimestamp * 1000 : null,
  muted: found.muted,
});

function summaryOf({ lastMessageContent, lastMessageText }: ImUiConversation): string {
  const words = lastMessageText.startsWith('{') ? '' : lastMessageText;
  const summary = ImMessageProtocolCodec.sessionListSummary(lastMessageContent) || words;
  return summary === IMAGE_SUMMARY ? summary : shortened(summary, LONGEST_SUMMARY);
}

export const privateChatImServiceProvider = provide(
  'privateChatImServiceProvider',
  (ref) => new PrivateChatImService(ref.handle(imServiceProvider)),
  { keep: 'app' },
);
