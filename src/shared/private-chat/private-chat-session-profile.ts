const GIVEN_UP = 3;

/** One conversation of the user's with another person, as lists show it. */
export interface PrivateChatSessionProfile {
  /** The messaging cloud's name for it: `0_10086`. */
  readonly channelId: string;
  readonly targetUserId: string;
  readonly nickName: string;
  readonly avatarUrl: string;
  /** What the user calls the other. */
  readonly remark: string;
  /** The last message in one line; `IMAGE_SUMMARY` for a picture. */
  readonly latestSummary: string;
  /** Milliseconds since the epoch; null without a message. */
  readonly latestTime: number | null;
  readonly unreadCount: number;
  /** The last message is the user's and hasn't gone out, or none can. */
  readonly showSendFailure: boolean;
  readonly muted: boolean;
  readonly blockedByMe: boolean;
  readonly blockedMe: boolean;
  readonly accountStatus: number | null;
}

/** The other's account is no more. */
export const isDeactivated = ({ accountStatus }: Pick<PrivateChatSessionProfile, 'accountStatus'>): boolean =>
  accountStatus === GIVEN_UP;

/** What the user calls the other, or else the other themself; empty when nobody knows. */
export function displayNameOf({
  remark,
  nickName,
}: Pick<PrivateChatSessionProfile, 'remark' | 'nickName'>): string {
  return remark.trim() || nickName.trim();
}

/** The other's user id, from whatever names them: `10086`, `0_10086`, `pre_0_10086`, or two ids joined by an @. */
export function peerUserIdOf(id: string, ownId = ''): string {
  const name = id.trim();
  const both = name.split('@').filter(Boolean);
  if (both.length > 1) return both.find((one) => one !== ownId.trim()) ?? (both.at(-1) as string);
  return /(?:^|_)\s*(\d+)$/.exec(name)?.[1] ?? name;
}
