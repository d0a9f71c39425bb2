/*
 * Reads and changes what surrounds a product for the signed-in account: details, reviews and their
 * likes, coupons, favourites and browse logs. Requests run through `ServiceCalls`, which is given
 * words for telling a failure or a `quiet` entry, except the review counts, which go through the
 * cache with their own time-out and retry. Extras such as reviews, likes and browse logs are
 * allowed to fail without taking the product or the review list with them. Favourites share one
 * `CollectedProducts`, which must be forgotten after each change.
 */
import { sleep } from '@/core/async/sleep';
import { withTimeOut } from '@/core/async/time-out';
import { asJsonObject } from '@/core/json/json-object';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import { mallApiProvider } from '@/core/network/api/mall/mall-api';
import { MallProdCommDataDto } from '@/core/network/api/mall/mall-prod-comm-dto';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { Page } from '@/core/network/page';
import { actCall, ServiceCalls, serviceCall } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';
import { cacheManagerProvider } from '@/core/storage/cache-manager';
import { hasCurrentUserProvider } from '@/shared/account/current-user';
import type { GoodsRepository, ReviewsOf } from '../../shop/domain/repositories';
import type { MallProductReview, MallProductReviewStats } from '../../shop/domain/review';
import { newestFirst } from '../domain/newest-first';
import { isOnSale } from '../domain/product-choice';
import { mapProductCouponList } from '../domain/product-coupons';
import { mapProductDetailPageData } from '../domain/product-page-data';
import { CollectedProducts } from './collected-products';

/**
 * Five minutes, both as the lifetime of counts stored with a product page and as the interval at
 * which watched counts are refreshed.
 */
const STATS_FRESH_MS = 300_000;
const STATS_TIME_OUT_MS = 15_000;
const RETRY_AFTER_MS = 300;
/** So long a product waits for its reviews. */
const REVIEWS_LATE_MS = 1000;

/** The product isn't sold any more. */
export const isProductGone = (error: unknown) => error instanceof ApiException && error.code === 'A00001';

const words = {
  product: { ...serviceCall('加载商品详情', 'load the product'), outcome: isProductGone },
  claim: actCall('领取', 'claim it', '领取优惠券'),
  reviews: serviceCall('加载评价', 'load the reviews', '加载商品评价列表'),
  like: {
    ...actCall('点赞', 'like the review', '商品评价点赞'),
    empty: pick('点赞操作无有效返回', 'The like didn’t go through'),
  },
  collect: actCall('收藏操作', 'change your saved items'),
  collected: serviceCall('加载收藏列表', 'load your saved items', '加载收藏商品列表'),
  footprints: serviceCall('加载足迹', 'load your footprints'),
};
/**
 * For calls whose failure isn't shown to the user. The failure still reaches the caller, which has
 * to catch it where a fallback will do.
 */
const quiet = (name: string) => ({ name, quiet: 'always' }) as const;

/** Products with what belongs to them: reviews, coupons, favourites, and which of them the user has looked at. */
export const goodsRepositoryProvider = provide(
  'goodsRepositoryProvider',
  (ref): GoodsRepository => {
    const { prods, coupon, collection, browseLog } = ref.handle(mallApiProvider);
    const { like, stats } = ref.handle(communityApiProvider);
    const cache = ref.handle(cacheManagerProvider);
    const calls = new ServiceCalls(ref);
    // One for the whole repository, so that those who ask at the same time share the pages they
    // read.
    const collected = new CollectedProducts(collection);
    // When it can't be found out, the user counts as a guest and nothing personal is asked for or
    // saved.
    const isSignedIn = () => ref.container.future(hasCurrentUserProvider).catch(() => false);

    // The product page and the watcher build their cache entry here, so counts fetched by one can
    // serve the other under the same key. Product 7 at station ' 4 ' gives
    // `mall:prod_comm_data:v1:7:4`; without a station the key ends in the colon.
    const statsQuery = (of: ReviewsOf, fetcher: () => Promise<MallProductReviewStats>) => ({
      key: `mall:prod_comm_data:v1:${of.prodId}:${of.stationId?.trim() ?? ''}`,
      fetcher,
      // The answer can carry a page of reviews besides the counts. It is left out, so that only
      // the counts are stored.
      encoder: ({ prodCommDtoPage: _, ...counts }: MallProductReviewStats & { prodCommDtoPage?: unknown }) =>
        counts,
      decoder: (json: unknown): MallProductReviewStats => MallProdCommDataDto.fromJson(asJsonObject(json)),
    });
    const askForStats = async (of: ReviewsOf): Promise<MallProductReviewStats> => {
      // The time-out holds for each attempt, so two silent ones take 15 000 + 300 + 15 000 = 30
      // 300 ms before the caller hears of a failure.
      const ask = () => withTimeOut(prods.getProdCommData(of), STATS_TIME_OUT_MS);
      const answer = await ask().catch(async (error) => {
        Log.w('商品评价统计请求失败，准备重试', error);
        await sleep(RETRY_AFTER_MS);
        return ask();
      });
      return answer ?? MallProdCommDataDto.fromJson({});
    };

    /** What others think of the reviews, and the user; as little as can be found out. */
    const withLikes = async (reviews: Page<MallProductReview>): Promise<Page<MallProductReview>> => {
      // Ids are trimmed, blank ones dropped and repeated ones asked for once: ' 5 ', '5' and ''
      // become just '5'.
      const ids = [...new Set(reviews.records.map(({ prodCommId }) => prodCommId?.trim()).filter(Boolean))];
      if (ids.length === 0) return reviews;
      const targets = ids.map((id) => CommunityTarget.productComment(id as string));
      // The counts are already being fetched while the sign-in is looked up. Each request falls
      // back to an empty list by itself, so one failing doesn't cost the other's answer.
      const [counts, own] = await Promise.all([
        calls.make(quiet('加载商品评价点赞统计'), () => stats.queryTargetStats({ targets })).catch(() => []),
        (await isSignedIn())
          ? calls
              .make(quiet('加载商品评价点赞状态'), () => stats.queryTargetLikeStatus({ targets }))
              .catch(() => [])
          : [],
      ]);
      // A review without an id, or one that the answers don't mention, keeps the values it came
      // with.
      return Page.convert(reviews, (review) => {
        const isOf = ({ targetId }: { readonly targetId: string }) => targetId === review.prodCommId?.trim();
        return {
          ...review,
          likeCount: counts.find(isOf)?.likeCount ?? review.likeCount,
          liked: own.find(isOf)?.liked ?? review.liked,
        };
      });
    };

    return {
      async loadProductDetailPage(prodId, tellLater) {
        // A product can be bought without its reviews.
        const reviewing = calls
          .make(quiet('加载商品评价'), () => prods.getProdCommData({ prodId }))
          .catch(() => null);
        // The check for an empty product stands inside the call, so that it is told to the user
        // like a failed request.
        const detail = await calls.make(words.product, async () => {
          const product = await prods.getProdInfo({ prodId });
          if (!product?.prodId) throw new ApiException(pick('商品详情为空', 'There is no such product'));
          return product;
        });
        // The reviews at hand serve as the fetcher's answer, so storing their counts takes no
        // second request. After a failure nothing is written.
        void reviewing.then((reviews) => {
          if (!reviews) return;
          const query = statsQuery({ prodId }, async () => reviews);
          void cache
            .execute({ ...query, strategy: 'networkFirst', ttl: STATS_FRESH_MS })
            .catch((error) => Log.w('写入商品评价统计缓存失败', error));
        });
        // Runs only once the product has loaded, and isn't awaited, so a slow or failed save
        // doesn't hold up the page.
        void isSignedIn().then(
          (isUser) =>
            isUser &&
            calls.make(quiet('保存商品浏览记录'), () => browseLog.save({ prodId })).catch(() => null),
        );
        // The wait starts when the product is there, though the reviews were asked for first. If
        // the product takes 600 ms, reviews arriving by 1600 ms are still in time. Later ones go
        // to `tellLater` as a whole page built from the same detail. `reviewing` never rejects, so
        // what is caught here is the time-out.
        const reviews = await withTimeOut(reviewing, REVIEWS_LATE_MS).catch(() => {
          void reviewing.then((late) => late && tellLater?.(mapProductDetailPageData(late, detail)));
          return null;
        });
        return mapProductDetailPageData(reviews, detail);
      },

      async loadProductCouponsForProd(prodId, shopId) {
        const sent = await calls.make(quiet('加载商品优惠券'), () => coupon.listByProdId({ prodId, shopId }));
        return mapProductCouponList(sent ?? []);
      },
      async receiveProductCoupon(couponId) {
        const said = await calls.make(words.claim, () => coupon.receive({ couponId }));
        // A blank message from the service gives way to the standard words.
        return said?.trim() || pick('领取成功', 'Claimed');
      },

      async loadProductReviewPage(of, current, evaluate) {
        const page = await calls.make(words.reviews, () =>
          prods.getProdCommPageByProd({ ...of, current, evaluate }),
        );
        // No page at all is treated as an empty first one.
        const reviews = page ?? Page.of<never>([], { current: 1, size: 10, total: 0 });
        // Likes start at 0 and false, which is what remains when `withLikes` can't find out more.
        // The ordering covers this page only.
        return withLikes({
          ...reviews,
          records: newestFirst(reviews.records).map((review) => ({ ...review, likeCount: 0, liked: false })),
        });
      },
      watchProductReviewStats: (of) =>
        cache.watchRefreshIntervalCache({
          ...statsQuery(of, () => askForStats(of)),
          refreshInterval: STATS_FRESH_MS,
        }),
      async operateProductReviewLike(reviewId, wanted) {
        const answer = await calls.make(words.like, () =>
          like.operateLike({
            target: CommunityTarget.productComment(reviewId),
            status: wanted ? 'liked' : 'unliked',
          }),
        );
        // What the service answers counts here, not what was wanted.
        return { liked: answer.status === 'liked', likeCount: answer.likeCount };
      },

      // Null means that it couldn't be found out, which differs from false, the answer for a
      // product not in the list.
      isProductCollected: (prodId) =>
        calls.make(quiet('查询商品收藏状态'), () => collected.has(prodId.trim())).catch(() => null),
      async collectProducts(prodIds, wanted) {
        /** The service only knows how to turn it round, and what it is then. */
        const turn = (prodId: string) => {
          // Whoever has signed in meanwhile keeps theirs as they are.
          if (!ref.isCurrent) throw NetworkException.cancelled();
          // The account is checked before each turn, so a sign-in halfway through also stops the
          // second turn of a product.
          return collection.addOrCancel({ prodId });
        };
        const change = async () => {
          // When true is wanted and the answer is false, the product was a favourite and has just
          // been removed, so a second turn puts it back. Products go one after another: a failure
          // leaves the earlier ones changed and the later ones untouched.
          for (const prodId of prodIds) if ((await turn(prodId)) !== wanted) await turn(prodId);
        };
        // Also after a failure, because some products may have been changed by then. Readers
        // already under way finish on their old pages.
        await calls.make(words.collect, change).finally(() => collected.forget());
      },
      async loadCollectedProducts() {
        // A single request for the first page, with a size of 100.
        const page = await calls.make(words.collected, () =>
          collection.collectionProds({ current: 1, size: 100 }),
        );
        return page?.products ?? [];
      },

      async loadGuessYouLike() {
        const page = await calls.make(quiet('加载猜你喜欢'), () => prods.getGuessYouLikePage());
        // Products not on sale are dropped after loading, so the list can be shorter than the page
        // that was sent.
        return page.products.filter(isOnSale);
      },
      loadProductBrowseLogs: (current) => calls.make(words.footprints, () => browseLog.getPage({ current })),
      async deleteProductBrowseLogs(ids) {
        await calls.make(quiet('删除足迹'), () => browseLog.deleteBrowseLogs({ ids }));
      },
    };
  },
  { keep: 'account' },
);
