import { freshReadings } from '@/core/async/fresh-readings';
import { Log } from '@/core/log/log';
import { imPrivateApiProvider } from '@/core/network/api/im/im-private-api';
import { wuKongImApiProvider } from '@/core/network/api/im/wu-kong-im-api';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { AsyncValue } from '@/core/state/async-value';
import { Controller, provideController } from '@/core/state/provider';
import { hasSameContent } from '@/core/state/same-content';
import { storageServiceProvider } from '@/core/storage/storage-service';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { hasFailed } from '@/shared/chat/timeline/timeline-message';
import { communityRelationBlockChangeBusProvider } from '@/shared/community/blocks/community-relation-block-changes';
import { ImC2cPeerId } from '@/shared/im/chat/im-c2c-peer-id';
import { IMAGE_SUMMARY } from '@/shared/im/chat/im-message-protocol-codec';
import { privateChatImServiceProvider } from '@/shared/im/chat/private-chat-im-service';
import { imServiceProvider } from '@/shared/im/im-service';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import type { PrivateChatSessionProfile } from '@/shared/private-chat/private-chat-session-profile';
import { privateChatRepositoryProvider } from '../../data/private-chat-repository';
import { PrivateChatSessionSnapshot } from '../../data/private-chat-session-snapshot';
import { unsentMessagesProvider } from '../../data/unsent-messages';
import type { PrivateChatMessageEntity } from '../../domain/private-chat-message';
import {
  byLatestTime,
  type Conversation,
  type Decisions,
  isHidden,
  type LatestFailure,
  type PrivateChatSession,
  type Relation,
  shownSession,
  withConversations,
  withDeviceKnowledge,
} from '../../domain/private-chat-session';

type Sessions = readonly PrivateChatSession[];

const LISTENER = 'private_chat_sessions_refresh';

/**
 * The signed-in user's chats, the one with the newest message first. Whoever signs in next may talk with the same people:
 * after every wait it is asked whether the chats are still this user's.
 *
 * Three know of them: the messaging cloud (what was said last, what is unread), the service (who the other is and how
 * the two stand to each other) and this device (what was hidden, marked, decided just now, or hasn't gone out). The
 * device's snapshot is there at once; the others follow.
 */
export class PrivateChatSessions extends Controller<AsyncValue<readonly PrivateChatSessionProfile[]>> {
  private known: Sessions = [];
  private snapshot: PrivateChatSessionSnapshot | null = null;
  /** The session with the messaging cloud in which the service's whole list was read. */
  private listedIn: number | null = null;
  /** By the other's id, until the service says the same. */
  private readonly decisions = new Map<string, Partial<Decisions>>();
  /** Counts what the user does to the list, so that what was read before doesn't undo it. */
  private deeds = 0;
  private readonly readFresh = freshReadings(() => this.read());

  protected build(): AsyncValue<readonly PrivateChatSessionProfile[]> {
    const { ref } = this;
    const userId = ref.watch(currentUserIdProvider);
    if (!userId) return AsyncValue.data([]);
    this.snapshot = new PrivateChatSessionSnapshot(
      ref.handle(storageServiceProvider),
      ImC2cPeerId.toTencentPeer(userId),
    );
    this.known = this.snapshot.read();
    const im = ref.handle(imServiceProvider);
    im.addOnConversationListRefreshListener(LISTENER, () => void this.refresh());
    ref.onDispose(() => im.removeOnConversationListRefreshListener(LISTENER));
    // Nobody may have been signed in to the messaging cloud yet, which then tells of nothing.
    ref.listen(networkReachabilityRecoveryProvider, () => void this.refresh());
    ref.listen(unsentMessagesProvider, () => this.show());
    ref.listen(communityRelationBlockChangeBusProvider, (change) => {
      if (change) this.decide(change.userId, { blockedByMe: change.blocked });
    });
    return AsyncValue.loading(this.known.length > 0 ? this.shown() : undefined);
  }

  protected override start(): void {
    if (this.snapshot) void this.refresh();
  }

  /** What is shown stays until the new list is there, and when it can't be had. */
  async refresh(): Promise<void> {
    if (!this.snapshot) return;
    try {
      await this.readFresh();
    } catch (error) {
      Log.e('[PrivateChatSessions] 会话列表刷新失败', error);
      const { data } = this.state;
      this.state = data ? AsyncValue.data(data) : AsyncValue.error(error);
    }
  }

  private async read(): Promise<void> {
    const { ref, deeds } = this;
    if (!ref.isCurrent) return;
    const coordinator = ref.handle(imSessionCoordinatorProvider);
    const { uid } = await coordinator.ensureUserSession();
    const epoch = coordinator.userSessionEpoch;
    // A slow sign-in may still be under way. Then the cloud has nothing to say, which isn't that there are no chats.
    const isIn = coordinator.currentUid !== null;
    const conversations = await ref.handle(privateChatImServiceProvider).listPersonalConversations();
    const isSilent = conversations.some((one) => one.unreadCount > 0 && !one.latestSummary);
    const all = this.listedIn !== epoch || isSilent ? await this.readAll(uid) : null;
    const relations = await this.readRelations(conversations.map(({ channelId }) => channelId));
    if (!ref.isCurrent) return;
    if (all && isIn) this.listedIn = epoch;
    // The user's deed has another reading follow.
    if (deeds !== this.deeds) return;
    if (all) this.known = withDeviceKnowledge(all, isIn ? conversations : this.known, this.known);
    this.adopt(conversations, relations, all !== null);
  }

  private readAll(uid: string): Promise<Sessions | null> {
    return this.ref
      .handle(privateChatRepositoryProvider)
      .fetchSessions(uid)
      .catch((error) => {
        Log.w('[PrivateChatSessions] 私聊初始化失败，保留本地会话并允许重试', error);
        return null;
      });
  }

  private readRelations(channelIds: readonly string[]): Promise<readonly Relation[]> {
    return this.ref
      .handle(privateChatRepositoryProvider)
      .relations(channelIds)
      .catch((error) => {
        Log.e('[PrivateChatSessions] 批量关系概览失败', error);
        return [];
      });
  }

  private adopt(conversations: readonly Conversation[], relations: readonly Relation[], isFresh: boolean) {
    this.known = withConversations(this.known, conversations, relations, isFresh);
    for (const { targetUserId, muted, blockedByMe, remark } of relations) {
      const decision = this.decisions.get(targetUserId);
      if (
        decision &&
        hasSameContent({ muted, blockedByMe, remark, ...decision }, { muted, blockedByMe, remark })
      )
        this.decisions.delete(targetUserId);
    }
    void this.snapshot?.write(this.known);
    this.show();
  }

  // ── what the user does ────────────────────────────────────────────────────────────────────────────────────────────

  /** Up to a message, or all of it. */
  async clearSessionUnread(channelId: string, upTo = 0): Promise<boolean> {
    const chats = this.ref.container.read(privateChatImServiceProvider);
    try {
      const maxSeq = upTo || (await chats.getConversationLastMsgSeq(channelId));
      if (!this.ref.isCurrent) return false;
      await Promise.all([
        maxSeq > 0 && this.tellRead(channelId, maxSeq),
        chats.clearConversationUnread(channelId),
      ]);
    } catch (error) {
      Log.w(`[PrivateChatSessions] 清除单会话未读失败 channelId=${channelId}`, error);
      return false;
    }
    this.change(channelId, { unreadCount: 0, isMarkedUnread: false });
    return true;
  }

  /** Answers how many there were. */
  async clearAllUnread(): Promise<number> {
    const unread = (this.state.data ?? []).filter(({ unreadCount }) => unreadCount > 0);
    let count = 0;
    for (const { channelId } of unread) if (await this.clearSessionUnread(channelId)) count++;
    return count;
  }

  async markAsUnread(channelId: string): Promise<boolean> {
    return this.change(channelId, { isMarkedUnread: true });
  }

  /** What was said stays, and a new message brings the chat back. */
  async hideSession(channelId: string): Promise<boolean> {
    const session = this.find(channelId);
    return this.change(channelId, { hiddenAt: session?.latestTime ?? 0, isMarkedUnread: false });
  }

  /** Also what was said, for this user. */
  async deleteSession(channelId: string): Promise<boolean> {
    const { ref } = this;
    const targetUserId = this.find(channelId)?.targetUserId;
    const chats = ref.handle(privateChatImServiceProvider);
    try {
      await chats.clearChannelMessages(channelId);
      if (!ref.isCurrent || !(await chats.deleteConversation(channelId)) || !ref.isCurrent) return false;
    } catch (error) {
      Log.e(`[PrivateChatSessions] 删除会话失败 channelId=${channelId}`, error);
      return false;
    }
    ref.handle(unsentMessagesProvider).clear(channelId);
    const isGone = this.hideSession(channelId);
    if (targetUserId)
      await ref
        .handle(imPrivateApiProvider)
        .clearConversation({ targetUserId })
        .catch((error) => Log.w(`[PrivateChatSessions] 服务端清空会话失败 peerId=${targetUserId}`, error));
    return isGone;
  }

  /**
   * The chat goes on without what was said, for this user. What they write meanwhile stays. `channelId` is null while
   * nobody knows it.
   */
  async clearMessages(chat: {
    readonly targetUserId: string;
    readonly channelId: string | null;
  }): Promise<void> {
    const { ref } = this;
    const { targetUserId, channelId } = chat;
    const unsent = ref.handle(unsentMessagesProvider);
    const written = unsent.state.get(channelId ?? '') ?? [];
    await ref.handle(imPrivateApiProvider).clearConversation({ targetUserId });
    if (!channelId || !ref.isCurrent) return;
    await ref.handle(privateChatImServiceProvider).clearChannelMessages(channelId);
    if (!ref.isCurrent) return;
    unsent.remove(
      channelId,
      written.map(({ id }) => id),
    );
    this.change(channelId, { latestSummary: '', unreadCount: 0 });
  }

  /** Another page has settled something with the service. */
  decide(targetUserId: string, decision: Partial<Decisions>): void {
    this.decisions.set(targetUserId, { ...this.decisions.get(targetUserId), ...decision });
    this.show();
  }

  private async tellRead(channelId: string, maxSeq: number): Promise<void> {
    await this.ref
      .handle(wuKongImApiProvider)
      .setUnread({ channelId, maxSeq })
      .catch((error) =>
        Log.w(`[PrivateChatSessions] setUnread 失败 channelId=${channelId} maxSeq=${maxSeq}`, error),
      );
  }

  private find(channelId: string): PrivateChatSession | undefined {
    return this.known.find((session) => session.channelId === channelId);
  }

  /** Answers whether there is such a chat. */
  private change(channelId: string, part: Partial<PrivateChatSession>): boolean {
    const session = this.find(channelId);
    if (!session) return false;
    this.deeds++;
    this.known = this.known.map((other) => (other === session ? { ...session, ...part } : other));
    void this.snapshot?.write(this.known);
    this.show();
    void this.refresh();
    return true;
  }

  private show(): void {
    this.state = AsyncValue.data(this.shown());
  }

  private shown(): readonly PrivateChatSessionProfile[] {
    const unsent = this.ref.handle(unsentMessagesProvider).state;
    return this.known
      .filter((session) => !isHidden(session))
      .map((session) =>
        shownSession(
          { ...session, ...this.decisions.get(session.targetUserId) },
          latestFailure(unsent.get(session.channelId) ?? []),
        ),
      )
      .sort(byLatestTime);
  }
}

function latestFailure(unsent: readonly PrivateChatMessageEntity[]): LatestFailure | null {
  const failed = unsent.find(hasFailed);
  return failed
    ? { summary: failed.type === 'image' ? IMAGE_SUMMARY : failed.content, at: failed.timestamp }
    : null;
}

export const privateChatSessionsProvider = provideController(
  'privateChatSessionsProvider',
  () => new PrivateChatSessions(),
  { keep: 'account' },
);
