import {
  type PrivateChatSessionProfile,
  peerUserIdOf,
} from '@/shared/private-chat/private-chat-session-profile';

/** A session with what this device has decided about it. */
export interface PrivateChatSession extends PrivateChatSessionProfile {
  /** The user wants to come back to it. It shows as unread until it is opened. */
  readonly isMarkedUnread: boolean;
  /** Taken off the list at this moment: it stays away until something newer is said. */
  readonly hiddenAt: number | null;
}

export const isHidden = ({ hiddenAt, latestTime }: PrivateChatSession): boolean =>
  hiddenAt !== null && (latestTime ?? 0) <= hiddenAt;

/** Those without a message last. */
export const byLatestTime = (
  a: Pick<PrivateChatSessionProfile, 'latestTime'>,
  b: Pick<PrivateChatSessionProfile, 'latestTime'>,
): number => (b.latestTime ?? 0) - (a.latestTime ?? 0);

/**
 * The service's list in the place of the device's own, of which only what the messaging cloud still has stays. What was
 * read here doesn't come back as unread before something newer has been said, and what the user has decided here holds.
 */
export function withDeviceKnowledge(
  fromService: readonly PrivateChatSession[],
  conversations: readonly Conversation[],
  known: readonly PrivateChatSession[],
): readonly PrivateChatSession[] {
  const knownBy = new Map(known.map((session) => [session.channelId, session]));
  const listed = fromService.map((session) => {
    const own = knownBy.get(session.channelId);
    knownBy.delete(session.channelId);
    if (!own) return session;
    const isRead = own.unreadCount === 0 && (session.latestTime ?? 0) <= (own.latestTime ?? 0);
    const { isMarkedUnread, hiddenAt } = own;
    return { ...session, isMarkedUnread, hiddenAt, unreadCount: isRead ? 0 : session.unreadCount };
  });
  return [...listed, ...conversations.flatMap(({ channelId }) => knownBy.get(channelId) ?? [])];
}

/** What the messaging cloud says of a conversation. */
export type Conversation = Pick<
  PrivateChatSession,
  'channelId' | 'unreadCount' | 'latestSummary' | 'latestTime' | 'muted'
>;

/** How the user and the other stand to each other, and who that is. */
export type Relation = Pick<
  PrivateChatSession,
  | 'channelId'
  | 'targetUserId'
  | 'nickName'
  | 'avatarUrl'
  | 'remark'
  | 'muted'
  | 'blockedByMe'
  | 'blockedMe'
  | 'accountStatus'
>;

/** What the user decides about the other, here or on another page. */
export type Decisions = Pick<Relation, 'muted' | 'blockedByMe' | 'remark'>;

/** A session as it is now; `relation` is missing when the service couldn't be asked, `known` for a new one. */
export function sessionOf(
  conversation: Conversation,
  relation: Relation | undefined,
  known: PrivateChatSession | undefined,
): PrivateChatSession {
  const { channelId, muted } = conversation;
  const about = relation ?? known;
  return {
    ...conversation,
    targetUserId: about?.targetUserId || peerUserIdOf(channelId),
    nickName: relation?.nickName || known?.nickName || '',
    avatarUrl: relation?.avatarUrl || known?.avatarUrl || '',
    remark: about?.remark ?? '',
    muted: relation?.muted ?? muted,
    blockedByMe: about?.blockedByMe ?? false,
    blockedMe: about?.blockedMe ?? false,
    accountStatus: about?.accountStatus ?? null,
    showSendFailure: false,
    isMarkedUnread: known?.isMarkedUnread ?? false,
    hiddenAt: known?.hiddenAt ?? null,
  };
}

/**
 * The list with what the messaging cloud says now. A conversation that it doesn't list stays as it was; one in which it is
 * behind the service, as right after a sign-in, keeps the newer line.
 */
export function withConversations(
  known: readonly PrivateChatSession[],
  conversations: readonly Conversation[],
  relations: readonly Relation[],
  isFresh: boolean,
): readonly PrivateChatSession[] {
  const knownBy = new Map(known.map((session) => [session.channelId, session]));
  const relationBy = new Map(relations.map((relation) => [relation.channelId, relation]));
  const listed = conversations.map((conversation) => {
    const { channelId } = conversation;
    const before = knownBy.get(channelId);
    knownBy.delete(channelId);
    const isBehind =
      before !== undefined && isFresh && (before.latestTime ?? 0) > (conversation.latestTime ?? 0);
    const { latestSummary, latestTime } = isBehind ? before : conversation;
    return sessionOf({ ...conversation, latestSummary, latestTime }, relationBy.get(channelId), before);
  });
  return [...listed, ...knownBy.values()].sort(byLatestTime);
}

/** The last message of the user's own that hasn't gone out. */
export interface LatestFailure {
  readonly summary: string;
  readonly at: number;
}

/** The session as a list shows it: a message that failed is its last line until something newer is said. */
export function shownSession(
  session: PrivateChatSession,
  failure: LatestFailure | null,
): PrivateChatSessionProfile {
  const isLatest = failure !== null && failure.at >= (session.latestTime ?? 0);
  return {
    ...session,
    ...(isLatest && { latestSummary: failure.summary, latestTime: failure.at }),
    showSendFailure: isLatest || session.blockedByMe || session.blockedMe,
    unreadCount: Math.max(session.unreadCount, session.isMarkedUnread ? 1 : 0),
  };
}
