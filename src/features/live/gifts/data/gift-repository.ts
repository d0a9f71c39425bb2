import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { AssetBalanceSnapshotDto } from '@/core/network/api/asset/asset-balance-snapshot-dto';
import { type GiftApi, giftApiProvider, type SendGiftSaveReqVo } from '@/core/network/api/gift/gift-api';
import { readGiftCategories } from '@/core/network/api/gift/gift-category-dto';
import type { UnansweredCalls } from '@/core/network/api/unanswered-calls';
import { LiveBusinessErrorCodes } from '@/core/network/live-business-error-codes';
import { isRefusal } from '@/core/network/refusal';
import { ServiceCalls, serviceCall } from '@/core/network/service-calls';
import { provide, type Ref } from '@/core/state/provider';
import { type CacheManager, cacheManagerProvider } from '@/core/storage/cache-manager';
import type { GiftCatalog } from '../domain/gift-catalog';
import { giftCatalogOf } from './gift-catalog-of';

/** `refused`: nothing was done, and the user has been told why. `unanswered`: it may have been booked all the same. */
export type GiftSendOutcome = 'success' | 'insufficientDiamondBalance' | 'refused' | 'unanswered';

export interface GiftSendResult {
  readonly outcome: GiftSendOutcome;
  /** What the sender's accounts hold afterwards, as far as the service has said it. */
  readonly balances: readonly AssetBalanceSnapshotDto[];
}

const catalogCall = serviceCall('获取礼物目录', 'load the gifts');
const sendCall = {
  ...serviceCall('送礼', 'send the gift'),
  empty: pick('礼物未送出，请稍后重试', 'The gift wasn’t sent. Please try again later'),
};
/** A copy of any age is shown until the service answers. */
const MONTH_MS = 30 * 86_400_000;

const keyOf = (anchorId: string) => `live_gift_catalog_categories_v1_${anchorId}`;

export class GiftRepository {
  private readonly calls: ServiceCalls;
  private readonly api: GiftApi;
  private readonly cache: CacheManager;

  constructor(ref: Ref) {
    this.calls = new ServiceCalls(ref, { asksToSignIn: true });
    this.api = ref.handle(giftApiProvider);
    this.cache = ref.handle(cacheManagerProvider);
  }

  /** The service's, or the last one that it gave when it can't be reached. `quiet`: the user hears of no failure. */
  async getGiftCatalog(anchorId: string, { quiet = false } = {}): Promise<GiftCatalog> {
    const call = { ...catalogCall, quiet: quiet ? ('butSignedOut' as const) : undefined };
    const { list } = await this.calls.make(call, () =>
      this.cache.execute({
        key: keyOf(anchorId),
        strategy: 'networkFirst',
        ttl: MONTH_MS,
        fetcher: () => this.api.getGiftCategoryList({ anchorId }),
        decoder: readGiftCategories,
        // No anchor is without gifts for long.
        encoder: ({ rawCategories }) => (rawCategories.length > 0 ? rawCategories : undefined),
      }),
    );
    return giftCatalogOf(list);
  }

  /** The copy on the device; null when there is none. Asks nobody. */
  async readLocalGiftCatalog(anchorId: string): Promise<GiftCatalog | null> {
    const copy = await this.cache.peek(keyOf(anchorId), readGiftCategories);
    return copy && giftCatalogOf(copy.list);
  }

  /** Never fails. An answer that doesn't say yes is a no. `given`: what the sender has given without hearing of it. */
  sendGift(gift: SendGiftSaveReqVo, given: UnansweredCalls): Promise<GiftSendResult> {
    const isShort = LiveBusinessErrorCodes.isInsufficientDiamondBalance;
    const send = async (): Promise<GiftSendResult | null> => {
      try {
        const { success, balanceSnapshots } = await given.make(gift, (callNumber) =>
          this.api.sendGift({ ...gift, callNumber }),
        );
        return success ? { outcome: 'success', balances: balanceSnapshots } : null;
      } catch (error) {
        if (isRefusal(error)) throw error;
        Log.w('送礼无应答', error);
        return { outcome: 'unanswered', balances: [] };
      }
    };
    return this.calls.make({ ...sendCall, outcome: isShort }, send).catch((refusal) => ({
      outcome: isShort(refusal) ? 'insufficientDiamondBalance' : 'refused',
      balances: [],
    }));
  }
}

export const giftRepositoryProvider = provide('giftRepository', (ref) => new GiftRepository(ref), {
  keep: 'app',
});
