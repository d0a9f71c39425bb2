import type { CommunityFollowStatus } from '@/core/network/api/community/community-follow-dto';
import { NetworkException } from '@/core/network/network-exception';
import { AsyncValue } from '@/core/state/async-value';
import { Controller, provideControllerFamily } from '@/core/state/provider';
import { currentUserIdProvider } from '../../account/current-user-id';
import { watchViewerId } from '../community-viewer';
import { nextMoment } from '../moments';
import { communityPostFeedFreshnessOperationProvider } from '../posts/community-post-repository';
import { communityAuthorFollowSeedProvider } from './community-author-follow-seeds';
import { communityFollowRepositoryProvider } from './community-follow-repository';
import { publishFollowChange } from './community-follow-signals';

export interface CommunityFollowActionState {
  readonly followeeId: string;
  readonly isSubmitting: boolean;
  /** What the viewer is to the author. */
  readonly status: CommunityFollowStatus;
  /** Whom the viewer follows, and who follows the author: 0 until the viewer has changed it here. */
  readonly followingCount: number;
  readonly followerCount: number;
}

export interface FollowKey {
  readonly authorId: string;
  /** What the page knows of it already; the service isn't asked then. */
  readonly initialStatus?: CommunityFollowStatus | undefined;
  /** Whether what lists have said is good enough; it is, unless told otherwise. */
  readonly useSeededStatus?: boolean | undefined;
}

/** Follows one author, or stops following. */
export class CommunityFollowActionController extends Controller<AsyncValue<CommunityFollowActionState>> {
  constructor(private readonly key: FollowKey) {
    super();
  }

  get followeeId(): string {
    return this.key.authorId;
  }

  protected override build(): AsyncValue<CommunityFollowActionState> {
    // Another button of the same author, or a list that knows better, is heard without asking the service again.
    this.ref.listen(communityAuthorFollowSeedProvider(this.key.authorId), (seed) => {
      const status = seed?.isViewersChange ? seed.status : this.known();
      if (this.state.data?.isSubmitting) return;
      if (!status) this.showMeanwhile(seed?.status);
      else if (this.state.data) this.change({ status });
      else this.state = this.stateOf(status);
    });
    if (!watchViewerId(this.ref)) return this.stateOf('unfollowed');
    const known = this.known();
    if (known) return this.stateOf(known);
    const seed = this.ref.container.read(communityAuthorFollowSeedProvider(this.key.authorId));
    return AsyncValue.loading(seed ? this.stateOf(seed.status).data : undefined);
  }

  protected override async start(): Promise<void> {
    if (this.state.status !== 'loading') return;
    const asked = nextMoment();
    try {
      const status = await this.readRelation();
      if (this.state.status === 'loading') this.state = this.stateOf(status);
      // A row that is scrolled away and back asks no second time.
      if (this.ref.isCurrent)
        this.ref.container.handle(communityAuthorFollowSeedProvider(this.followeeId)).learn(status, asked);
    } catch (error) {
      this.update(({ data }) => AsyncValue.error(error, data));
    }
  }

  /** `liveRecordId`: the broadcast in which it happens. Fails when the service refuses, of which the user has been told. */
  async toggle({ liveRecordId }: { readonly liveRecordId?: string | undefined } = {}): Promise<void> {
    // Where the relation couldn't be read, the button says "follow", and so it does.
    if (this.state.status === 'error' && !this.state.data) this.state = this.stateOf('unfollowed');
    const before = this.state.data;
    if (!before || before.isSubmitting) return;
    const { container } = this.ref;
    const viewerId = container.read(currentUserIdProvider);
    // Whoever signs out and in again has another one.
    const seed = () => container.handle(communityAuthorFollowSeedProvider(this.followeeId));
    const asked = nextMoment();
    this.change({ isSubmitting: true });
    try {
      const result = await container
        .read(communityFollowRepositoryProvider)
        .operateFollow(
          this.followeeId,
          before.status === 'unfollowed' ? 'following' : 'unfollowed',
          liveRecordId,
        );
      const { status, followingCount, followerCount } = result;
      this.change({ status, followingCount, followerCount, isSubmitting: false });
      if (container.read(currentUserIdProvider) !== viewerId) return;
      const isAlone = seed().since < asked;
      publishFollowChange(container, result);
      // Of two buttons, the one that is answered last needn't be the one that the service heard last.
      if (!isAlone) void seed().renew();
    } catch (error) {
      this.change({ isSubmitting: false });
      // Only the answer may have been lost.
      if (error instanceof NetworkException) {
        void seed().renew();
        if (viewerId) void container.read(communityPostFeedFreshnessOperationProvider)(viewerId);
      }
      throw error;
    }
  }

  /** What the viewer has changed in this run counts more than a page that was read before. */
  private known(): CommunityFollowStatus | null {
    const { authorId, initialStatus, useSeededStatus = true } = this.key;
    const seed = this.ref.container.read(communityAuthorFollowSeedProvider(authorId));
    if (initialStatus) return seed?.isViewersChange ? seed.status : initialStatus;
    return useSeededStatus ? (seed?.status ?? null) : null;
  }

  /** Whoever wants to hear it from the service sees until then what others have heard. */
  private showMeanwhile(status: CommunityFollowStatus | undefined): void {
    const { data } = status ? this.stateOf(status) : this.state;
    if (data && !this.state.data) this.update((now) => ({ ...now, data }) as typeof now);
  }

  private readRelation(): Promise<CommunityFollowStatus> {
    return this.ref.container.read(communityFollowRepositoryProvider).fetchRelation(this.followeeId);
  }

  private change(part: Partial<CommunityFollowActionState>): void {
    this.update((now) => (now.data ? AsyncValue.data({ ...now.data, ...part }) : now));
  }

  private stateOf(status: CommunityFollowStatus): AsyncValue<CommunityFollowActionState> {
    const { followeeId } = this;
    return AsyncValue.data({ followeeId, isSubmitting: false, status, followingCount: 0, followerCount: 0 });
  }
}

export const communityFollowActionControllerProvider = provideControllerFamily(
  'communityFollowActionControllerProvider',
  (key: FollowKey) => new CommunityFollowActionController(key),
  {
    key: ({ authorId, initialStatus, useSeededStatus = true }) =>
      [authorId, initialStatus ?? '', useSeededStatus].join('/'),
  },
);
