/** What buyers say of a product, one list for each kind of review, and how many there are of each. */
import { withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import { AsyncValue } from '@/core/state/async-value';
import { listPage, PagedList, type PagedListState } from '@/core/state/paged-list';
import { Controller, provideControllerFamily } from '@/core/state/provider';
import { currentStayProvider } from '@/shared/account/current-stay';
import type { ReviewsOf } from '../../../shop/domain/repositories';
import type { MallProductReview, MallProductReviewStats } from '../../../shop/domain/review';
import { goodsRepositoryProvider } from '../../data/goods-repository';

/** As the service counts them, in the order in which they are shown: all, with pictures, good, middling, bad. */
export const reviewFilters = [-1, 3, 0, 1, 2] as const;
export type ReviewFilter = (typeof reviewFilters)[number];

const ALL = -1;
/** The counts may keep the first reviews waiting so long, so that both appear together. */
const HEAD_START_MS = 80;

class ReviewStats extends Controller<AsyncValue<MallProductReviewStats>> {
  constructor(private readonly of: ReviewsOf) {
    super();
  }

  protected override build(): AsyncValue<MallProductReviewStats> {
    return AsyncValue.loading();
  }

  protected override start(): void {
    void this.read();
  }

  /** Keeps what is known when there is nothing newer. */
  async read(): Promise<void> {
    try {
      const counts = this.ref.container.read(goodsRepositoryProvider).watchProductReviewStats(this.of);
      for await (const stats of counts) this.state = AsyncValue.data(stats);
    } catch (error) {
      Log.w('商品评价统计静默刷新失败', error);
      this.update(({ data }) => AsyncValue.error(error, data));
    }
  }
}

export const reviewStatsProvider = provideControllerFamily(
  'reviewStatsProvider',
  (of: ReviewsOf) => new ReviewStats(of),
);

export interface ShownReview extends MallProductReview {
  /** A like, or its taking back, is on its way. */
  readonly likePending?: boolean;
}

class ReviewList extends PagedList<ShownReview> {
  protected override readonly failure = '商品评价加载失败';

  constructor(
    private readonly of: ReviewsOf,
    private readonly filter: ReviewFilter,
  ) {
    super();
  }

  protected override build(): PagedListState<ShownReview> {
    // They say what the user likes.
    this.ref.watch(currentStayProvider);
    return super.build();
  }

  protected override async readPage(page: number) {
    const { container } = this.ref;
    const counts = container.future(reviewStatsProvider(this.of));
    const [reviews] = await Promise.all([
      container.read(goodsRepositoryProvider).loadProductReviewPage(this.of, page, this.filter),
      withTimeOut(counts, HEAD_START_MS).catch(() => {}),
    ]);
    return listPage(reviews);
  }

  override load(forceRefresh = false): Promise<boolean> {
    if (forceRefresh) void this.ref.container.handle(reviewStatsProvider(this.of)).read();
    return super.load(forceRefresh);
  }

  /** Shows it at once, and puts it back when the service refuses. */
  async toggleReviewLike({ prodCommId }: ShownReview): Promise<void> {
    const id = prodCommId?.trim();
    const isIt = (review: ShownReview) => review.prodCommId?.trim() === id;
    const before = this.state.items.find(isIt);
    if (!id || !before || before.likePending) return;
    const put = (change: Partial<ShownReview>) =>
      this.changeItems((all) => all.map((review) => (isIt(review) ? { ...review, ...change } : review)));
    const { liked, likeCount } = before;
    put({ liked: !liked, likeCount: Math.max(0, likeCount + (liked ? -1 : 1)), likePending: true });
    try {
      const now = await this.ref.container.read(goodsRepositoryProvider).operateProductReviewLike(id, !liked);
      put({ ...now, likePending: false });
    } catch {
      put({ liked, likeCount, likePending: false });
    }
  }
}

export interface ReviewListOf extends ReviewsOf {
  readonly filter: ReviewFilter;
}

export const reviewListProvider = provideControllerFamily(
  'reviewListProvider',
  ({ filter, ...of }: ReviewListOf) => new ReviewList(of, filter),
);

export interface ReviewChoice {
  readonly selected: ReviewFilter;
  /** The reviews that are there to see: those of the last choice, until the new ones have come. */
  readonly shown: ReviewFilter;
}

/** Which kind of review is chosen. Lists that have been opened stay for as long as somebody looks at any of them. */
class MallProductReviews extends Controller<ReviewChoice> {
  private readonly opened = new Set<ReviewFilter>();

  constructor(private readonly of: ReviewsOf) {
    super();
  }

  protected override build(): ReviewChoice {
    this.open(ALL);
    return { selected: ALL, shown: ALL };
  }

  select(filter: ReviewFilter): void {
    if (filter === this.state.selected) return;
    const isNew = !this.opened.has(filter);
    this.open(filter);
    const list = reviewListProvider({ ...this.of, filter });
    const isKnown = this.ref.container.read(list).status === 'ready';
    this.update(({ shown }) => ({ selected: filter, shown: isKnown ? filter : shown }));
    // A new one reads itself.
    if (!isNew) void this.ref.container.handle(list).load();
  }

  private open(filter: ReviewFilter): void {
    if (this.opened.has(filter)) return;
    this.opened.add(filter);
    this.ref.listen(reviewListProvider({ ...this.of, filter }), ({ status }) => {
      if (filter !== this.state.selected) return;
      if (status === 'ready') this.update((now) => ({ ...now, shown: filter }));
      // What can't be had isn't chosen.
      if (status === 'failed') this.update((now) => ({ ...now, selected: now.shown }));
    });
  }
}

export const mallProductReviewsProvider = provideControllerFamily(
  'mallProductReviewsProvider',
  (of: ReviewsOf) => new MallProductReviews(of),
);
