import { Generations } from '@/core/async/generations';
import { withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import { imPrivateApiProvider } from '@/core/network/api/im/im-private-api';
import { perFrame } from '@/core/state/per-frame';
import { Controller, provideControllerFamily } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { ChatConnection } from '@/shared/chat/connection/chat-connection';
import { ChatTimeline } from '@/shared/chat/timeline/chat-timeline';
import { communityRelationBlockChangeBusProvider } from '@/shared/community/blocks/community-relation-block-changes';
import { operateBlock } from '@/shared/community/blocks/operate-block';
import type { LocalFile } from '@/shared/files/local-file';
import { ImC2cPeerId } from '@/shared/im/chat/im-c2c-peer-id';
import { ImConversationScope } from '@/shared/im/chat/im-conversation-scope';
import { privateChatImServiceProvider } from '@/shared/im/chat/private-chat-im-service';
import { ImChannelType } from '@/shared/im/im-channel-type';
import { imServiceProvider } from '@/shared/im/im-service';
import { isDeactivated, peerUserIdOf } from '@/shared/private-chat/private-chat-session-profile';
import { privateChatRepositoryProvider } from '../../data/private-chat-repository';
import { readPrivateChatMessage } from '../../data/read-private-chat-message';
import { unsentMessagesProvider } from '../../data/unsent-messages';
import type { Decisions } from '../../domain/private-chat-session';
import { privateChatSessionsProvider } from '../sessions/private-chat-sessions';
import { findChannel } from './find-conversation';
import { isForbidden, type PrivateChatSendOutcome, privateChatOutgoing } from './private-chat-outgoing';
import type { PrivateChatState } from './private-chat-state';

export interface PrivateChatArgs {
  /** By any of the other's names. */
  readonly targetUserId: string;
  /** The messaging cloud's name for the conversation, where the caller knows it. */
  readonly channelId?: string | null | undefined;
}

const LOOK_UP_MS = 3000;
/** Then the page shows what there is, and the rest follows. */
const FIRST_SCREEN_MS = { connected: 12_000, otherwise: 3000 };
const SEND_MS = 12_000;

/** One open chat: everything that its page and its settings show and do. */
export class PrivateChatNotifier extends Controller<PrivateChatState> {
  private readonly openings = new Generations();
  private readonly publish = perFrame<void>(() => {
    const { messages, hasMore } = this.timeline;
    this.patch({ messages, hasMore });
  });
  private readonly timeline = new ChatTimeline({
    im: this.ref.handle(imServiceProvider),
    read: readPrivateChatMessage,
    hearsOther: () => !this.state.blockedByMe,
    markRead: (seq) => this.markRead(seq),
    sendTimeOutMs: SEND_MS,
    changed: () => {
      if (this.state.channelId) this.outgoing.dropArrived(this.state.channelId);
      this.publish();
    },
  });
  private readonly outgoing = privateChatOutgoing(this.ref.container, this, this.timeline);
  private connection!: ChatConnection;
  /** Of who has opened the chat: what comes late concerns nobody else's. */
  private readonly sessions = this.ref.handle(privateChatSessionsProvider);
  /** Ends with the conversation's name, or with null when it can't be had. */
  private finding: Promise<string | null> = Promise.resolve(null);
  /** Counts them, so that an answer from before one doesn't undo it. */
  private decisions = 0;

  constructor(private readonly args: PrivateChatArgs) {
    super();
  }

  protected build(): PrivateChatState {
    const { ref } = this;
    // A link may lead here before it is known who is signed in.
    ref.watch(currentUserIdProvider);
    const targetUserId = peerUserIdOf(this.args.targetUserId);
    this.connection = new ChatConnection(ref, {
      key: `private_chat_${targetUserId}`,
      timeline: this.timeline,
      isBack: () => this.catchUp(),
    });
    ref.onDispose(() => {
      this.openings.end();
      this.publish.cancel();
      this.timeline.close();
    });
    ref.listen(communityRelationBlockChangeBusProvider, (change) => {
      if (change?.userId === targetUserId) this.know({ blockedByMe: change.blocked });
    });
    ref.listen(unsentMessagesProvider, () => this.showUnsent());

    return {
      phase: 'opening',
      messages: [],
      hasMore: true,
      isLoadingMore: false,
      channelId: null,
      targetUserId,
      nickName: '',
      peerAvatarUrl: '',
      peerAccountDestroyed: false,
      followedBy: false,
      following: false,
      mutualFollowing: false,
      blockedByMe: false,
      blockedMe: false,
      muted: false,
      remark: '',
    };
  }

  protected override start(): void {
    void this.open();
  }

  // ── opening ───────────────────────────────────────────────────────────────────────────────────────────────────────

  /** Runs by itself; the user may ask for it again when it has failed. */
  async open(): Promise<void> {
    const opening = this.openings.next();
    this.patch({ phase: 'opening', ...this.fromSessionList() });
    this.showKept();
    try {
      const { targetUserId } = this.state;
      const known = this.args.channelId ?? this.state.channelId;
      const found = Promise.all([
        this.connection.signIn(),
        findChannel(this.ref.container, targetUserId, known),
      ]).then(([{ uid }, channelId]) => {
        if (opening.isCurrent) {
          this.patch({ channelId });
          this.timeline.open(new ImConversationScope(uid, ImChannelType.personal, channelId));
          this.showUnsent();
        }
        // Also for what was written in a chat that has been left since.
        return channelId;
      });
      this.finding = found.catch(() => null);
      const channelId = await found;
      if (!opening.isCurrent) return;
      void this.readPeer(channelId);
      const { connected, otherwise } = FIRST_SCREEN_MS;
      const patience = this.connection.isConnected ? connected : otherwise;
      await withTimeOut(this.timeline.readNewest(), patience).catch((error) =>
        Log.w('[PrivateChatNotifier] 首屏历史加载失败/超时，仍结束初始化以展示已有缓存', error),
      );
      if (!opening.isCurrent) return;
      this.publish.flush();
      this.patch({ phase: 'open' });
    } catch (error) {
      Log.e('[PrivateChatNotifier] 初始化私聊失败', error);
      if (!opening.isCurrent) return;
      const wasConnected = this.connection.isConnected;
      // Without a network the device still has what was said last; what came since is asked for in vain.
      this.showKept(true);
      await this.timeline.readNewest().catch(() => {});
      if (!opening.isCurrent) return;
      this.patch({ phase: 'failed' });
      // Nobody tells of a connection twice.
      if (!wasConnected && this.connection.isConnected) void this.open();
    }
  }

  /** What hasn't gone out is there without a network, too. */
  private showKept(isFailed = false): void {
    const ownId = this.ref.container.read(currentUserIdProvider);
    const channelId = this.state.channelId ?? this.likelyChannel;
    if (!ownId || !(isFailed || this.unsent.state.has(channelId))) return;
    this.patch({ channelId });
    this.timeline.open(
      new ImConversationScope(ImC2cPeerId.toTencentPeer(ownId), ImChannelType.personal, channelId),
    );
    this.showUnsent();
  }

  /** Who the other is, as far as the list of chats knows. */
  private fromSessionList(): Partial<PrivateChatState> {
    const session = this.sessions.state.data?.find(
      ({ targetUserId }) => targetUserId === this.state.targetUserId,
    );
    if (!session) return {};
    const { channelId, nickName, avatarUrl: peerAvatarUrl, remark, muted, blockedByMe, blockedMe } = session;
    const peerAccountDestroyed = isDeactivated(session);
    return {
      channelId,
      nickName,
      peerAvatarUrl,
      remark,
      muted,
      blockedByMe,
      blockedMe,
      peerAccountDestroyed,
    };
  }

  private async readPeer(channelId: string): Promise<void> {
    void this.refreshRelation();
    try {
      const [peer] = await this.ref.handle(privateChatRepositoryProvider).relations([channelId]);
      if (!peer) return;
      const { nickName, avatarUrl: peerAvatarUrl } = peer;
      this.patch({ nickName, peerAvatarUrl, peerAccountDestroyed: isDeactivated(peer) });
    } catch (error) {
      Log.w('[PrivateChatNotifier] 补齐会话资料失败', error);
    }
  }

  async refreshRelation(): Promise<void> {
    const { decisions } = this;
    const { targetUserId } = this.state;
    try {
      // Also for a message that is still on its way when the chat has been left.
      const api = this.ref.container.read(imPrivateApiProvider);
      const relation = await withTimeOut(api.fetchUserRelationOverview({ targetUserId }), LOOK_UP_MS);
      // What the user has decided meanwhile is newer.
      if (relation && decisions === this.decisions) this.patch(relation);
    } catch (error) {
      Log.w('[PrivateChatNotifier] 关系概览失败，沿用已知关系', error);
    }
  }

  private catchUp(): void {
    if (this.state.phase === 'failed') void this.open();
    else
      this.timeline.readNewest().catch((error) => Log.w('[PrivateChatNotifier] 重连后未能补齐消息', error));
  }

  waitUntilConnected(): Promise<boolean> {
    return this.connection.waitUntilConnected();
  }

  // ── messages ──────────────────────────────────────────────────────────────────────────────────────────────────────

  async channel(): Promise<string | null> {
    const channelId = this.state.channelId ?? (await this.finding);
    // Whoever has left can't be given back what they have written: it waits for them here.
    return channelId ?? (this.ref.isCurrent ? null : this.likelyChannel);
  }

  /** What the messaging cloud calls the conversation, unless it says otherwise. */
  private get likelyChannel(): string {
    return ImC2cPeerId.toBusinessPersonalChannelId(this.state.targetUserId);
  }

  sendText(text: string): Promise<PrivateChatSendOutcome> {
    return this.outgoing.send({ type: 'text', content: text.trim() });
  }

  sendLocalImage(image: LocalFile): Promise<PrivateChatSendOutcome> {
    return this.outgoing.sendImage(image, (picture) => ({ ...picture, type: 'image' }));
  }

  async retryMessage(id: string): Promise<void> {
    const message = this.timeline.find(id);
    if (message && !isForbidden(message)) await this.outgoing.retry(id, { isOverQuota: false });
  }

  /** Whether the user has the chat before them. */
  look(isSeen: boolean): void {
    this.timeline.look(isSeen);
  }

  async loadMore(): Promise<void> {
    const { isLoadingMore, hasMore, phase } = this.state;
    if (isLoadingMore || !hasMore || phase !== 'open') return;
    this.patch({ isLoadingMore: true });
    await this.timeline.readOlder().catch((error) => Log.e('[PrivateChatNotifier] 加载更早历史失败', error));
    this.publish.flush();
    this.patch({ isLoadingMore: false });
  }

  /** For this user only; the other side keeps it. */
  async deleteMessage(id: string): Promise<void> {
    const cloudId = this.timeline.find(id)?.cloudId;
    if (cloudId) await this.ref.handle(privateChatImServiceProvider).deleteMessageByClientMsgNo(cloudId);
    this.timeline.remove([id]);
    if (this.state.channelId) this.unsent.remove(this.state.channelId, [id]);
  }

  /** For this user only; the other side keeps what was said. What is written meanwhile stays. */
  async clearConversation(): Promise<void> {
    const { messages } = this.timeline;
    await this.sessions.clearMessages(this.state);
    this.timeline.remove(messages.map(({ id }) => id));
  }

  private async markRead(maxSeq: number): Promise<void> {
    const { channelId } = this.state;
    if (channelId) await this.sessions.clearSessionUnread(channelId, maxSeq);
  }

  private get unsent() {
    return this.ref.handle(unsentMessagesProvider);
  }

  private showUnsent(): void {
    if (this.state.channelId) this.outgoing.showUnsent(this.state.channelId);
  }

  // ── what the user decides about the other ─────────────────────────────────────────────────────────────────────────

  /** Everybody hears of it, this chat and the list of chats too. */
  setBlocked(status: boolean): Promise<void> {
    return this.orLook(operateBlock(this.ref.container, this.state.targetUserId, status));
  }

  async setMuted(status: boolean): Promise<void> {
    const { targetUserId } = this.state;
    await this.decide(this.relationApi.operateConversationMute({ targetUserId, status }), { muted: status });
  }

  /** An empty one takes the remark away. */
  async saveRemark(text: string): Promise<void> {
    const { targetUserId } = this.state;
    const api = this.relationApi;
    const remark = text.trim();
    const saving = remark ? api.saveRemark({ targetUserId, remark }) : api.clearRemark({ targetUserId });
    await this.decide(saving, { remark });
  }

  /** As soon as the service has it. */
  private async decide(saving: Promise<unknown>, decision: Partial<Decisions>): Promise<void> {
    await this.orLook(saving);
    this.know(decision);
    this.sessions.decide(this.state.targetUserId, decision);
  }

  /** After a failure it may have been the answer alone that got lost. */
  private async orLook(act: Promise<unknown>): Promise<void> {
    try {
      await act;
    } catch (error) {
      void this.refreshRelation();
      throw error;
    }
  }

  private know(decision: Partial<Decisions>): void {
    this.decisions++;
    this.patch(decision);
  }

  private get relationApi() {
    return this.ref.container.read(communityApiProvider).relation;
  }
}

/** Its page and the settings above it share one, by whatever name they know the other. */
export const privateChatProvider = provideControllerFamily(
  'privateChatProvider',
  (args: PrivateChatArgs) => new PrivateChatNotifier(args),
  { key: ({ targetUserId }) => peerUserIdOf(targetUserId) },
);
