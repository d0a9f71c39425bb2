/*
 * Asks the service about following and turns its answers into what lists and profiles show. The
 * calls go through `ServiceCalls` with a name and, for most, words for the user. The three paged
 * lists share one path: the rows are read first, then the home page of each distinct person in
 * them, all at once, and both are merged row by row. A home page that can't be read costs only its
 * own additions, while rows that can't be read fail the whole page. Nothing is kept between calls,
 * so asking again means new requests.
 */
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { type AuthApi, authApiProvider } from '@/core/network/api/auth/auth-api';
import { type CommunityApi, communityApiProvider } from '@/core/network/api/community/community-api';
import type {
  CommunityFollowListItemDto,
  CommunityFollowStatus,
} from '@/core/network/api/community/community-follow-dto';
import { CommunityUserDisplayDto } from '@/core/network/api/community/community-user-display-dto';
import type { UserHomePageDto } from '@/core/network/api/user/user-dto';
import { ServiceCalls } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';
import type { CommunityFollowListItem } from './community-follow-list-item';

/**
 * Compared with the status of a home page and also written into the user of a row, so that
 * somebody without a home page looks the same in a list as somebody with this status.
 */
const DEACTIVATED = 3;

/** How many follow, are followed, and what has been given away. */
export interface CommunityUserStats {
  readonly userId: string;
  readonly followingCount: number;
  readonly followerCount: number;
  /** Diamonds in gifts, as a whole number. */
  readonly sendDiamondTotal: number;
}

interface Asked {
  readonly userId: string;
  readonly pageNo: number;
}
type AskedWithSize = Asked & { readonly pageSize: number };

/** A user's home page; "failed" when it couldn't be read, null when there is none. */
type Found = UserHomePageDto | null | 'failed';

export class CommunityFollowRepositoryImpl {
  constructor(
    private readonly api: Pick<CommunityApi, 'follow' | 'stats'>,
    private readonly authApi: Pick<AuthApi, 'getUserHomePage'>,
    private readonly calls: ServiceCalls,
  ) {}

  /** `liveRecordId`: the broadcast in which it happened. */
  operateFollow(
    followeeId: string,
    status: Exclude<CommunityFollowStatus, 'mutual'>,
    liveRecordId?: string | undefined,
  ) {
    // An undefined or empty `liveRecordId` is left out of the request altogether instead of being
    // sent as a key without a value.
    return this.calls.make(
      {
        name: '关注操作',
        isAct: true,
        message: pick('关注操作失败，请稍后重试', 'That didn’t go through, please try again later'),
        empty: pick('关注操作无有效返回', 'That didn’t go through'),
      },
      () => this.api.follow.operateFollow({ followeeId, status, ...(liveRecordId && { liveRecordId }) }),
    );
  }

  /** What the viewer is to that user. */
  async fetchRelation(followeeId: string): Promise<CommunityFollowStatus> {
    // The answer is taken apart at once, so null must not get this far; `empty` holds the words
    // for that case.
    const { status } = await this.calls.make(
      {
        name: '读取关注关系',
        message: pick('读取关注关系失败，请稍后重试', 'Failed to load, please try again later'),
        empty: pick('关注关系查询无有效返回', 'Failed to load'),
      },
      () => this.api.follow.fetchRelation({ followeeId }),
    );
    return status;
  }

  async fetchUserStats(userId: string): Promise<CommunityUserStats> {
    const stats = await this.calls.make(
      {
        name: '读取用户统计',
        message: pick('读取用户统计失败，请稍后重试', 'Failed to load, please try again later'),
        empty: pick('用户统计查询无有效返回', 'Failed to load'),
      },
      () => this.api.stats.queryUserStats({ userId }),
    );
    // Only the diamonds are changed, to the nearest whole number: 12.5 becomes 13, 12.4 becomes
    // 12.
    return { ...stats, sendDiamondTotal: Math.round(stats.sendDiamondTotal) };
  }

  pageFollowing(ask: Asked): Promise<readonly CommunityFollowListItem[]> {
    const message = pick('读取关注列表失败，请稍后重试', 'Failed to load the list, please try again later');
    // The user who is asked about is the follower in these rows, so the followee is the one to
    // show; `pageFollowers` has it the other way round.
    return this.people('followeeId', { name: '读取关注列表', message }, () =>
      this.api.follow.pageFollowing(ask),
    );
  }

  pageFollowers(ask: AskedWithSize): Promise<readonly CommunityFollowListItem[]> {
    const message = pick('读取粉丝列表失败，请稍后重试', 'Failed to load the list, please try again later');
    return this.people('followerId', { name: '读取粉丝列表', message }, () =>
      this.api.follow.pageFollowers(ask),
    );
  }

  pageMutual(ask: AskedWithSize): Promise<readonly CommunityFollowListItem[]> {
    const message = pick('读取互关列表失败，请稍后重试', 'Failed to load the list, please try again later');
    return this.people('followeeId', { name: '读取互关列表', message }, () =>
      this.api.follow.pageMutual(ask),
    );
  }

  /** The newest hundred of those whom a user follows and who follow them back. */
  async friendIds(userId: string): Promise<ReadonlySet<string>> {
    // Ids need no home pages, so this goes past `people`: one request instead of up to 101. Only
    // the first page is read, so a friend beyond it is missing from the set.
    const friends = await this.calls.make({ name: '读取互关列表' }, () =>
      this.api.follow.pageMutual({ userId, pageNo: 1, pageSize: 100 }),
    );
    return new Set(friends.map(({ followeeId }) => followeeId));
  }

  /** Rows know little of who is in them, so each one's home page is read too; one that can't be had spoils no list. */
  private async people(
    shown: 'followeeId' | 'followerId',
    call: { readonly name: string; readonly message: string },
    ask: () => Promise<readonly CommunityFollowListItemDto[]>,
  ): Promise<readonly CommunityFollowListItem[]> {
    const rows = await this.calls.make(call, ask);
    // Somebody who is in two rows is read once: rows for a, b and a give two reads, and still
    // three items in the order of the rows.
    const ids = [...new Set(rows.map((row) => row[shown]))];
    // `Promise.all` would reject with the first failure, so this relies on `home` answering
    // "failed" instead of throwing.
    const homes = new Map(await Promise.all(ids.map(async (id) => [id, await this.home(id)] as const)));
    return rows.map((row) => {
      const user = withHome(row, row[shown], homes.get(row[shown]) ?? null);
      // The id within the user's own data wins; the row's id stands in when there is no user.
      return { ...row, user, userId: user?.userId ?? row[shown] };
    });
  }

  private async home(userId: string): Promise<Found> {
    try {
      // The `await` matters: without it a rejection would pass by this `catch` and spoil the whole
      // list.
      return await this.authApi.getUserHomePage({ userId });
    } catch (error) {
      Log.w(`获取用户信息失败 userId=${userId}`, error);
      // Not null, which `withHome` takes for a missing home page and would mark with
      // `DEACTIVATED`.
      return 'failed';
    }
  }
}

function withHome({ user }: CommunityFollowListItemDto, userId: string, home: Found) {
  // Nothing new was learnt, so the row's user stays as it is, be it null.
  if (home === 'failed') return user;
  if (home === null || home.status === DEACTIVATED)
    return { ...(user ?? CommunityUserDisplayDto.fromJson({ userId })), status: DEACTIVATED };
  // The home page's "sex" is read as a row's own would be.
  const { gender } = CommunityUserDisplayDto.fromJson({ sex: home.sex });
  // A row without a user stays without one even though the home page was read. Otherwise gender
  // and level come from the home page, in place of the row's own.
  return user && { ...user, gender, level: home.level };
}

export const communityFollowRepositoryProvider = provide(
  'communityFollowRepositoryProvider',
  (ref) =>
    new CommunityFollowRepositoryImpl(
      ref.handle(communityApiProvider),
      ref.handle(authApiProvider),
      new ServiceCalls(ref),
    ),
  { keep: 'app' },
);
