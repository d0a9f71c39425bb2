import type { PrivateChatMessageEntity } from '../../domain/private-chat-message';

/** How the user and the other stand to each other. */
export interface PrivateChatUserRelation {
  readonly followedBy: boolean;
  readonly following: boolean;
  readonly mutualFollowing: boolean;
  readonly blockedByMe: boolean;
  readonly blockedMe: boolean;
  readonly muted: boolean;
  readonly remark: string;
}

/** One open chat. */
export interface PrivateChatState extends PrivateChatUserRelation {
  readonly phase: 'opening' | 'open' | 'failed';
  /** The newest first. */
  readonly messages: readonly PrivateChatMessageEntity[];
  readonly hasMore: boolean;
  readonly isLoadingMore: boolean;
  /** Null until the messaging cloud's name for the conversation is known. */
  readonly channelId: string | null;
  readonly targetUserId: string;
  readonly nickName: string;
  readonly peerAvatarUrl: string;
  readonly peerAccountDestroyed: boolean;
}
