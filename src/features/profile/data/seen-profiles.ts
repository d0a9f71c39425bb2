/**
 * What was seen last of people's profiles. A profile opens with it, whole, before the service has answered or without it.
 * Only of the people that were looked at last, so that the device doesn't keep everybody.
 */
import { clock } from '@/core/async/clock';
import { encodeJson } from '@/core/json/json-codec';
import { one, record, trimmed } from '@/core/json/record';
import { Log } from '@/core/log/log';
import {
  type CommunityFollowStatus,
  communityFollowCodes,
} from '@/core/network/api/community/community-follow-dto';
import { CommunityUserStatsDto } from '@/core/network/api/community/community-stats-api';
import { UserHomePageDto } from '@/core/network/api/user/user-dto';
import { provide } from '@/core/state/provider';
import { type AppDatabase, appDatabaseProvider } from '@/core/storage/app-database';
import { type CacheManager, cacheManagerProvider } from '@/core/storage/cache-manager';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { UserHomePage } from '@/shared/account/user-home-page';
import type { CommunityUserStats } from '@/shared/community/follows/community-follow-repository';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import {
  decodeCommunityPostList,
  encodeCommunityPostList,
} from '@/shared/community/posts/community-post-codec';

/** Null for what hasn't been seen. */
export interface SeenProfile {
  readonly home: UserHomePage | null;
  readonly stats: CommunityUserStats | null;
  /** What the viewer is to them. */
  readonly relation: CommunityFollowStatus | null;
  /** Their newest posts. */
  readonly posts: readonly CommunityPost[] | null;
  /** Those that they have liked last; only of the viewer themselves. */
  readonly likedPosts: readonly CommunityPost[] | null;
}

const unseen: SeenProfile = { home: null, stats: null, relation: null, posts: null, likedPosts: null };

const relations = Object.keys(communityFollowCodes) as CommunityFollowStatus[];
const somePosts = (value: unknown) => (Array.isArray(value) ? decodeCommunityPostList(value) : null);
const SeenProfileRecord = record({
  home: one(UserHomePageDto),
  stats: one(CommunityUserStatsDto),
  relation: (value): CommunityFollowStatus | null => relations.find((name) => name === value) ?? null,
  posts: somePosts,
  likedPosts: somePosts,
});

const MOST = 20;
const YEAR_MS = 365 * 86_400_000;
/** A profile that opens brings all its parts within a moment: they are written together. */
const WRITE_MS = 1000;

export class SeenProfiles {
  private readonly known = new Map<string, Promise<SeenProfile>>();
  private readonly waiting = new Set<string>();

  constructor(
    private readonly cache: CacheManager,
    private readonly database: AppDatabase,
    /** Where the list of them stands, and before each one's id the profile itself. */
    private readonly key: string,
  ) {}

  /** Never fails. */
  of(userId: string): Promise<SeenProfile> {
    const found =
      this.known.get(userId) ??
      this.cache.peek(this.keyOf(userId), SeenProfileRecord.fromJson).then((seen) => seen ?? unseen);
    this.known.set(userId, found);
    return found;
  }

  keep(userId: string, part: Partial<SeenProfile>): void {
    if (!userId) return;
    this.known.set(
      userId,
      this.of(userId).then((seen) => ({ ...seen, ...part })),
    );
    if (this.waiting.has(userId)) return;
    this.waiting.add(userId);
    clock.after(WRITE_MS, () => {
      this.waiting.delete(userId);
      this.store(userId).catch((error) => Log.w('[SeenProfiles] 写入主页缓存失败', error));
    });
  }

  private async store(userId: string): Promise<void> {
    const { posts, likedPosts, ...rest } = await this.of(userId);
    const encoded = {
      ...rest,
      posts: posts && encodeCommunityPostList(posts),
      likedPosts: likedPosts && encodeCommunityPostList(likedPosts),
    };
    await Promise.all([this.write(this.keyOf(userId), encoded), this.makeRoomFor(userId)]);
  }

  private async makeRoomFor(userId: string): Promise<void> {
    const before = (await this.cache.peek(this.key, readIds)) ?? [];
    if (before[0] === userId) return;
    const ids = [userId, ...before.filter((id) => id !== userId)];
    for (const id of ids.splice(MOST)) {
      this.known.delete(id);
      void this.cache.clearCache(this.keyOf(id));
    }
    await this.write(this.key, ids);
  }

  private write(key: string, value: unknown): Promise<void> {
    return this.database.insertCache({ key, value: encodeJson(value), expiration: clock.now() + YEAR_MS });
  }

  private readonly keyOf = (userId: string) => `${this.key}:${userId}`;
}

const readIds = (json: unknown): readonly string[] =>
  Array.isArray(json) ? json.map(trimmed).filter(Boolean) : [];

export const seenProfilesProvider = provide(
  'seenProfilesProvider',
  (ref) =>
    new SeenProfiles(
      ref.handle(cacheManagerProvider),
      ref.handle(appDatabaseProvider),
      `profile:seen:v1:${ref.watch(currentUserIdProvider) ?? 'guest'}`,
    ),
  { keep: 'account' },
);
