/**
 * The posts that the signed-in user has liked on this device, the last one first, as they were then. A post that is
 * no longer liked stays until somebody prunes, so that nothing disappears under the user's finger.
 */

import { clock } from '@/core/async/clock';
import { SerialQueue } from '@/core/async/serial-queue';
import { decodeJson, encodeJson } from '@/core/json/json-codec';
import { isJsonObject } from '@/core/json/json-object';
import { jsonAsMapList } from '@/core/json/json-readers';
import { trimmed } from '@/core/json/record';
import { Log } from '@/core/log/log';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import type { Container } from '@/core/state/container';
import { Controller, provideController } from '@/core/state/provider';
import { appDatabaseProvider } from '@/core/storage/app-database';
import { parseIsoDateTime } from '@/core/time/parse-backend-date-time';
import { watchViewerId } from '../community-viewer';
import { communityTargetSnapshotControllerProvider } from '../reactions/community-target-snapshot-controller';
import { type CommunityPost, withLikeState } from './community-post';
import { decodeCommunityPost, decodeCommunityPostList, encodeCommunityPost } from './community-post-codec';

/**
 * The post's own liked flag tells whether it still counts; likedAt stays as it was when the like
 * is taken back.
 */
export interface CommunityLikedPostEntry {
  readonly post: CommunityPost;
  readonly likedAt: Date;
}
type Entries = readonly CommunityLikedPostEntry[];

/**
 * Counted from each write, so any change to the list renews it.
 */
const YEAR_MS = 365 * 86_400_000;
const storedUnder = (userId: string) => `community:liked_posts:v2:${userId}`;
/** Posts without the times at which they were liked. */
const formerlyUnder = (userId: string) => `community:liked_posts:v1:${userId}`;

/**
 * Every change runs through change(), which edits the entries, shows them and then writes the
 * whole list under the user's key. The entries are kept apart from the state because the state
 * can't tell an empty list from one that couldn't be read.
 */
export class CommunityLikedPostsLocalController extends Controller<Entries> {
  /** One change after the other, and all after the stored list has been read: none is lost. */
  private readonly changes = new SerialQueue();
  private userId: string | null = null;
  /** Also when somebody else has signed in, whose list is shown then. Null while the stored ones couldn't be read. */
  private entries: Entries | null = null;

  /**
   * Empty for now, since reading the device takes time; reload() fills it in.
   */
  protected override build(): Entries {
    this.userId = watchViewerId(this.ref);
    return [];
  }

  protected override start(): void {
    void this.reload();
  }

  /**
   * The user is looked up when the queue gets here, not when the reload was asked for. With nobody
   * signed in the list is empty, which counts as read.
   */
  reload(): Promise<void> {
    return this.changes.add(async () => this.show(this.userId ? await this.load(this.userId) : []));
  }

  /**
   * The time is taken at the call, before any waiting in the queue. A post that is in the list
   * already moves to the front instead of appearing twice, and one with a blank id is ignored.
   */
  upsertLiked(post: CommunityPost): Promise<void> {
    const liked = { post: withLikeState(post, true, post.likeCount), likedAt: new Date(clock.now()) };
    return this.change((entries) =>
      post.postId.trim() ? [liked, ...without(entries, post.postId)] : entries,
    );
  }

  /**
   * The entry keeps its place and its time; only the like and the count change. A post that isn't
   * in the list isn't added.
   */
  markUnliked(likeCount: number, postId: string): Promise<void> {
    return this.change((entries) =>
      entries.some(isOf(postId))
        ? entries.map((entry) =>
            isOf(postId)(entry) ? { ...entry, post: withLikeState(entry.post, false, likeCount) } : entry,
          )
        : entries,
    );
  }

  /**
   * Takes the post out at once, where markUnliked leaves it in view.
   */
  removeByPostId(postId: string): Promise<void> {
    return this.change((entries) => without(entries, postId));
  }

  pruneUnliked(): Promise<void> {
    return this.change((entries) => entries.filter(({ post }) => post.liked));
  }

  /**
   * Edits must return untouched entries as the same objects, since that is how a change is
   * recognised. Without a user the edit is dropped.
   */
  private change(edit: (entries: Entries) => Entries): Promise<void> {
    return this.changes.add(async () => {
      const { userId } = this;
      if (!userId) return;
      // Tried once more before a change is written over them.
      if (!this.entries) this.show((await this.load(userId)) ?? []);
      const entries = this.entries ?? [];
      const next = edit(entries);
      // Compared one by one, because a filter answers a new array even when it removes nothing:
      // taking an unknown post out of [a, b] gives another [a, b], which is neither shown nor
      // written.
      if (next.length === entries.length && next.every((it, at) => it === entries[at])) return;
      // Shown before it is written, so the user doesn't wait for the storage. If writing fails,
      // the list still holds until it is next loaded.
      this.show(next);
      // Written for the user this change began with, even if somebody else has signed in since.
      await this.store(userId, next);
    });
  }

  private show(entries: Entries | null): void {
    this.entries = entries;
    this.state = entries ?? [];
  }

  /**
   * Never rejects: a failure is logged, and the changes queued behind it go on.
   */
  private async store(userId: string, entries: Entries): Promise<void> {
    try {
      await this.database.insertCache({
        key: storedUnder(userId),
        value: encodeJson(
          entries.map(({ post, likedAt }) => ({
            likedAt: likedAt.toISOString(),
            post: encodeCommunityPost(post),
          })),
        ),
        expiration: clock.now() + YEAR_MS,
      });
    } catch (error) {
      Log.e('写入本机喜欢缓存失败', error);
    }
  }

  /** Null when that fails. */
  private async load(userId: string): Promise<Entries | null> {
    try {
      const stored = await this.read(storedUnder(userId));
      // An emptied list is stored as an empty array, not as null, so it ends the search here.
      // Otherwise the posts of the former key would come back after the last one was removed.
      if (stored !== null) return latestFirst(decode(stored));
      // Reached only while nothing is stored under the present key. What is found gets copied
      // there, so the made-up times are fixed once; the former entry stays where it is.
      const former = latestFirst(decode(await this.read(formerlyUnder(userId))));
      if (former.length > 0) await this.store(userId, former);
      return former;
    } catch (error) {
      Log.e('加载本机喜欢缓存失败', error);
      return null;
    }
  }

  /**
   * A missing or blank text is null, while broken JSON throws and is caught in load().
   */
  private async read(key: string): Promise<unknown> {
    const text = (await this.database.getCache(key))?.value;
    return text?.trim() ? decodeJson(text) : null;
  }

  private get database() {
    return this.ref.container.read(appDatabaseProvider);
  }
}

/**
 * Ids are trimmed on both sides, so ' 7 ' and '7' are the same post.
 */
const isOf = (postId: string) => {
  const id = postId.trim();
  return ({ post }: CommunityLikedPostEntry) => post.postId.trim() === id;
};
const without = (entries: Entries, postId: string) => entries.filter((entry) => !isOf(postId)(entry));
/**
 * Equal times keep their order, as the sort is stable.
 */
const latestFirst = (entries: Entries) =>
  entries.toSorted((a, b) => b.likedAt.getTime() - a.likedAt.getTime());

/**
 * The first item decides for the whole list: with a post inside it is an entry, otherwise a bare
 * post. Bare posts get times one second apart, so three of them become now, now - 1 s and now - 2
 * s, and sorting by time keeps their order.
 */
function decode(json: unknown): Entries {
  const now = clock.now();
  const [first] = Array.isArray(json) ? json : [];
  if (!isJsonObject(first) || !('post' in first))
    return decodeCommunityPostList(json).map((post, at) => ({ post, likedAt: new Date(now - at * 1000) }));
  // An item whose post is no object is left out. One with an unreadable time counts as liked now
  // and so comes to the front.
  return jsonAsMapList(json).flatMap(({ post, likedAt }) =>
    isJsonObject(post)
      ? { post: decodeCommunityPost(post), likedAt: parseIsoDateTime(trimmed(likedAt)) ?? new Date(now) }
      : [],
  );
}

export const communityLikedPostsLocalControllerProvider = provideController(
  'communityLikedPostsLocalControllerProvider',
  () => new CommunityLikedPostsLocalController(),
  { keep: 'account' },
);

/** Brings the list in line with the post's like as it is now. Call it after a like toggle. */
export function syncCommunityLikedPostsLocalAfterToggle(
  container: Container,
  post: CommunityPost,
): Promise<void> {
  // The snapshot is asked first because the post passed in may still carry the like from before
  // the toggle; without a snapshot, the post's own values serve.
  const now = container.read(
    communityTargetSnapshotControllerProvider(CommunityTarget.post(post.postId)),
  ).data;
  const { liked, likeCount } = now ?? post;
  const list = container.handle(communityLikedPostsLocalControllerProvider);
  return liked
    ? list.upsertLiked(withLikeState(post, true, likeCount))
    : list.markUnliked(likeCount, post.postId);
}

export function removeCommunityLikedPostLocally(container: Container, postId: string): Promise<void> {
  return container.handle(communityLikedPostsLocalControllerProvider).removeByPostId(postId);
}
