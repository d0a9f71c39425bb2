import { type Cancel, clock } from '@/core/async/clock';
import { Generations } from '@/core/async/generations';
import { Log } from '@/core/log/log';
import type { ChannelVoDto } from '@/core/network/api/im/im-channel-dto';
import { wuKongImApiProvider } from '@/core/network/api/im/wu-kong-im-api';
import { perFrame } from '@/core/state/per-frame';
import { Controller, provideController } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { ChatConnection } from '@/shared/chat/connection/chat-connection';
import { OutgoingMessages, type SendOutcome } from '@/shared/chat/outgoing/outgoing-messages';
import { ChatTimeline } from '@/shared/chat/timeline/chat-timeline';
import type { LocalFile } from '@/shared/files/local-file';
import { customerServiceImServiceProvider } from '@/shared/im/chat/customer-service-im-service';
import { ImC2cPeerId } from '@/shared/im/chat/im-c2c-peer-id';
import { ImConversationScope } from '@/shared/im/chat/im-conversation-scope';
import { mallCustomerServiceUnreadProvider } from '@/shared/im/chat/mall-customer-service-unread';
import { ImChannelType } from '@/shared/im/im-channel-type';
import { imServiceProvider } from '@/shared/im/im-service';
import { findServiceChannel } from '../../data/find-service-channel';
import { parseCustomerServiceMessageContent } from '../../data/parse-customer-service-message-content';
import { unsentMessagesProvider } from '../../data/unsent-messages';
import type { ChatMessageEntity, ChatMessageType } from '../../domain/chat-message';
import {
  avatarOf,
  CUSTOMER_SERVICE,
  isOnlineAt,
  isSupportedProvider,
  needsAutoReply,
  peerOf,
} from '../../domain/service-channel';

export interface CustomerServiceState {
  readonly phase: 'opening' | 'open' | 'failed';
  /** The newest first. */
  readonly messages: readonly ChatMessageEntity[];
  readonly hasMore: boolean;
  readonly isLoadingMore: boolean;
  /** Whether anybody is there to answer. */
  readonly isOnline: boolean;
  /** The service's name for the user's line; null until it is known. */
  readonly channelId: string | null;
  /** The messaging cloud's name for whoever answers. */
  readonly peerUserId: string;
  readonly customerAvatarUrl: string | null;
}

const SEND_MS = 75_000;
/** Whoever writes several messages in a row is greeted once. */
const AUTO_REPLY_MS = 3000;

/** The signed-in user's conversation with customer service. It goes on while its page is closed. */
export class CustomerServiceNotifier extends Controller<CustomerServiceState> {
  private readonly openings = new Generations();
  private readonly publish = perFrame<void>(() => {
    const { messages, hasMore } = this.timeline;
    this.patch({ messages, hasMore });
  });
  private readonly timeline = new ChatTimeline({
    im: this.ref.handle(imServiceProvider),
    read: (message) => ({
      ...parseCustomerServiceMessageContent(message),
      senderAvatarUrl: message.fromAvatar,
    }),
    hearsOther: () => true,
    markRead: (seq) => this.markRead(seq),
    sendTimeOutMs: SEND_MS,
    changed: () => {
      this.outgoing.dropArrived(this.state.peerUserId);
      this.publish();
    },
  });
  private readonly connection = new ChatConnection(this.ref, {
    key: 'customer_service_chat',
    timeline: this.timeline,
    isBack: () => this.catchUp(),
  });
  private readonly outgoing = new OutgoingMessages(this.ref.container, {
    timeline: this.timeline,
    unsent: this.ref.handle(unsentMessagesProvider),
    channel: () => this.findOther(),
    isWelcome: () => this.connection.waitUntilConnected(),
    send: (peer, message) => this.transmit(peer, message),
    sent: () => this.greetSoon(),
    folder: 'customer-service',
    name: 'CustomerServiceNotifier',
  });
  /** Ends with the name of the other side, or with null when there is no way to it. */
  private finding: Promise<string | null> = Promise.resolve(null);
  private cancelAutoReply: Cancel = () => {};

  protected build(): CustomerServiceState {
    this.ref.onDispose(() => {
      this.openings.end();
      this.cancelAutoReply();
      this.publish.cancel();
      this.timeline.close();
    });
    return {
      phase: 'opening',
      messages: [],
      hasMore: true,
      isLoadingMore: false,
      isOnline: false,
      channelId: null,
      peerUserId: CUSTOMER_SERVICE,
      customerAvatarUrl: null,
    };
  }

  // ── opening ───────────────────────────────────────────────────────────────────────────────────────────────────────

  /**
   * Each time the page opens, and when the user asks for it again: who answers may be another one by now. Answers false
   * when the user should hear at once that it failed. Where only the connection is missing, the page waits for it.
   */
  async initChat(): Promise<boolean> {
    const opening = this.openings.next();
    this.patch({ phase: 'opening' });
    this.showKept();
    const finding = this.findPeer(opening);
    this.finding = finding.catch(() => null);
    try {
      const peer = await finding;
      if (!opening.isCurrent) return true;
      if (peer && this.connection.isConnected) {
        await this.timeline
          .readNewest()
          .catch((error) => Log.e('[CustomerServiceNotifier] 客服首屏消息加载失败', error));
        if (!opening.isCurrent) return true;
        this.publish.flush();
        this.patch({ phase: 'open' });
      } else this.fail();
      return true;
    } catch (error) {
      Log.e('[CustomerServiceNotifier] 初始化失败', error);
      if (!opening.isCurrent) return true;
      this.showKept(true);
      this.fail();
      return false;
    }
  }

  /** The device still has what was said last; what came since is asked for in vain. */
  private fail(): void {
    this.patch({ phase: 'failed' });
    this.timeline.readNewest().catch(() => {});
  }

  /** What hasn't gone out is there without a network, too. */
  private showKept(hasFailed = false): void {
    const userId = this.ref.container.read(currentUserIdProvider);
    const { peerUserId } = this.state;
    if (userId && (hasFailed || this.ref.handle(unsentMessagesProvider).state.has(peerUserId)))
      this.show(ImC2cPeerId.toTencentPeer(userId), peerUserId);
  }

  /** Null when it is beyond this app. */
  private async findPeer(opening: { readonly isCurrent: boolean }): Promise<string | null> {
    const { uid, provider } = await this.connection.signIn();
    if (!this.isKnown(provider)) return null;
    const channels = await findServiceChannel(this.ref.handle(wuKongImApiProvider));
    const [channel] = channels;
    if (!this.isKnown(channel.provider) || !opening.isCurrent) return null;
    const peerUserId = peerOf(...channels);
    this.patch({ ...this.lookOf(channels), channelId: channel.channelId?.trim() ?? null, peerUserId });
    this.show(uid, peerUserId);
    return peerUserId;
  }

  /** Where there is something to show, something can be written, too: it says itself when it doesn't go out. */
  private async findOther(): Promise<string | null> {
    const { channelId, peerUserId } = this.state;
    if (channelId) return peerUserId;
    return (await this.finding) ?? (this.state.messages.length > 0 ? peerUserId : null);
  }

  private isKnown(provider: string | null): boolean {
    if (isSupportedProvider(provider)) return true;
    Log.w(`[CustomerServiceNotifier] 不支持的 IM provider=${provider}（客户端腾讯单栈）`);
    return false;
  }

  private show(uid: string, peerUserId: string): void {
    this.timeline.open(new ImConversationScope(uid, ImChannelType.customerService, peerUserId));
    this.outgoing.showUnsent(peerUserId);
  }

  private catchUp(): void {
    if (this.state.phase === 'failed') void this.initChat();
    else
      this.timeline
        .readNewest()
        .catch((error) => Log.e('[CustomerServiceNotifier] 补齐客服最新消息失败', error));
  }

  // ── messages ──────────────────────────────────────────────────────────────────────────────────────────────────────

  /** None of these fails. With any other answer than `accepted` nothing was taken from the user. */
  sendText(text: string): Promise<SendOutcome> {
    return this.outgoing.send({ type: 'text', content: text.trim() });
  }

  /** `payload` is the card's record as JSON. */
  sendCard(type: Extract<ChatMessageType, 'product' | 'order'>, payload: string): Promise<SendOutcome> {
    return this.outgoing.send({ type, content: payload });
  }

  sendLocalImage(image: LocalFile): Promise<SendOutcome> {
    return this.outgoing.sendImage(image, (picture) => ({ ...picture, type: 'image' }));
  }

  retryMessage(id: string): Promise<void> {
    return this.outgoing.retry(id);
  }

  private transmit(peer: string, { id, type, content }: ChatMessageEntity): Promise<void> {
    const im = this.ref.container.read(customerServiceImServiceProvider);
    switch (type) {
      case 'image':
        return im.sendImage(peer, content, id);
      case 'product':
        return im.sendProductCard(peer, content, id);
      case 'order':
        return im.sendOrderCard(peer, content, id);
      case 'address':
        return im.sendAddressCard(peer, content, id);
      default:
        return im.sendText(peer, content, id);
    }
  }

  async loadMore(): Promise<void> {
    const { isLoadingMore, hasMore, phase } = this.state;
    if (isLoadingMore || !hasMore || phase !== 'open') return;
    this.patch({ isLoadingMore: true });
    await this.timeline
      .readOlder()
      .catch((error) => Log.e('[CustomerServiceNotifier] 加载更多消息失败', error));
    this.publish.flush();
    this.patch({ isLoadingMore: false });
  }

  /** Whether the user has the chat before them. */
  look(isSeen: boolean): void {
    this.timeline.look(isSeen);
  }

  /** For the service, which counts what waits for the user, and for the cloud, which counts for the mall's badge. */
  private async markRead(maxSeq: number): Promise<void> {
    const { channelId, peerUserId } = this.state;
    const api = this.ref.handle(wuKongImApiProvider);
    const im = this.ref.handle(imServiceProvider);
    const steps = await Promise.allSettled([
      channelId && api.setUnread({ channelId, maxSeq }),
      im.updateConversationRedDot(peerUserId, ImChannelType.customerService, 0),
    ]);
    for (const step of steps)
      if (step.status === 'rejected')
        Log.e(`[CustomerServiceNotifier] 清 TIM 客服未读失败 peer=${peerUserId}`, step.reason);
    await this.ref.container.handle(mallCustomerServiceUnreadProvider).refresh();
  }

  // ── the greeting ──────────────────────────────────────────────────────────────────────────────────────────────────

  private greetSoon(): void {
    this.cancelAutoReply();
    if (this.ref.isCurrent) this.cancelAutoReply = clock.after(AUTO_REPLY_MS, () => void this.greet());
  }

  /** Where nobody answers soon, the service says something by itself. */
  private async greet(): Promise<void> {
    const api = this.ref.handle(wuKongImApiProvider);
    const { channelId } = this.state;
    if (!channelId) return;
    try {
      const channel = await api.getShopChannelInfo();
      if (!channel || channelId !== this.state.channelId) return;
      this.patch(this.lookOf([channel]));
      if (needsAutoReply(channel)) await api.sendAutoReply({ channelId });
    } catch (error) {
      Log.e('[CustomerServiceNotifier] 自动回复触发失败', error);
    }
  }

  /** The last one says whether anybody is there: who is asked to answer may only just have come. */
  private lookOf(channels: readonly ChannelVoDto[]) {
    return {
      isOnline: channels.slice(-1).every(isOnlineAt),
      customerAvatarUrl: avatarOf(...channels) ?? this.state.customerAvatarUrl,
    };
  }
}

export const customerServiceProvider = provideController(
  'customerServiceProvider',
  () => new CustomerServiceNotifier(),
  { keep: 'account' },
);
