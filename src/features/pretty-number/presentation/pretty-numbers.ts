import { globalErrorProvider } from '@/core/errors/global-error';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type {
  PrettyNoAssetRes,
  PrettyNoMallItemRes,
  PrettyNoPricingItemRes,
} from '@/core/network/api/user/pretty-no-api';
import { LiveBusinessErrorCodes } from '@/core/network/live-business-error-codes';
import { isRefusal } from '@/core/network/refusal';
import { AsyncValue } from '@/core/state/async-value';
import { listPage, PagedList } from '@/core/state/paged-list';
import {
  AsyncController,
  provideAsync,
  provideController,
  provideControllerFamily,
} from '@/core/state/provider';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import {
  refreshDiamondBalance,
  syncDisplayedDiamondBalanceAfterMutation,
} from '@/shared/asset/diamond-balance';
import { sysRepositoryProvider } from '@/shared/sys/sys-repository-impl';
import { prettyNumberRepositoryProvider } from '../data/pretty-number-repository';
import { digitsOptionsOf, inKnownOrder } from '../domain/pretty-number';

export const prettyNoDigitsProvider = provideAsync('prettyNoDigitsProvider', async (ref) =>
  digitsOptionsOf(await ref.handle(sysRepositoryProvider).listEnabledDictItems('user_pretty_no_digits')),
);

export interface StoreFilter {
  readonly digits: number | undefined;
  readonly keyword: string;
}

/** The numbers that are for sale. Each filter has a list of its own, so a late answer comes to nobody else. */
class PrettyNumberStore extends PagedList<PrettyNoMallItemRes> {
  protected override readonly failure = '靓号商城加载失败';

  constructor(private readonly filter: StoreFilter) {
    super();
  }

  markSold(prettyNo: string | null): void {
    this.changeItems((items) =>
      items.map((item) => (item.prettyNo === prettyNo ? { ...item, bizStatus: 1 } : item)),
    );
  }

  protected override readPage = async (current: number) => {
    const { digits, keyword } = this.filter;
    const asked = { current, keyword, ...(digits !== undefined && { digits }) };
    return listPage(await this.ref.handle(prettyNumberRepositoryProvider).getMallPage(asked));
  };
}

export const prettyNumberStoreProvider = provideControllerFamily(
  'prettyNumberStoreProvider',
  (filter: StoreFilter) => new PrettyNumberStore(filter),
  { key: ({ digits, keyword }) => `${digits} ${keyword}` },
);

/** When a number of the user's runs out; 0 for one that isn't theirs. */
function endOf(all: readonly PrettyNoAssetRes[], prettyNo: string): number {
  const held = all.find((one) => one.prettyNo === prettyNo);
  return held ? (held.expireTimeMillis ?? Number.POSITIVE_INFINITY) : 0;
}

/** A number to be bought, or one of one's own to be kept. */
export type Wish =
  | { readonly prettyNo: string; readonly assetId?: undefined }
  | { readonly prettyNo: string; readonly assetId: string };

export type PaymentOutcome = 'success' | 'failure' | 'insufficientDiamondBalance';

/** A payment of which nobody knows the end. Until it has one its order is paid and no other: a service takes that once. */
interface Doubt {
  readonly orderNo: string;
  readonly pricingItemId: string;
  /** When the number ran out before. */
  readonly end: number;
}

/** The numbers that the user holds, and what they do with them. One purchase runs at a time. */
export class PrettyNumbers extends AsyncController<readonly PrettyNoAssetRes[]> {
  private isPaying = false;
  /** By number. */
  private readonly doubts = new Map<string, Doubt>();

  protected override load(): Promise<readonly PrettyNoAssetRes[]> {
    return this.repository.getMyAssets();
  }

  /**
   * The user has been told of a failure, but not that the diamonds don't suffice. Nothing is ordered any more for who has
   * left before that.
   */
  async pay(
    wish: Wish,
    chosen: PrettyNoPricingItemRes,
    isWanted: () => boolean = () => true,
  ): Promise<PaymentOutcome> {
    if (this.isPaying) return 'failure';
    this.isPaying = true;
    try {
      const { prettyNo } = wish;
      const held = await this.repository.getMyAssets();
      const outcome = this.hasArrived(prettyNo, held)
        ? 'success'
        : await this.order(wish, chosen, endOf(held, prettyNo), isWanted);
      if (outcome === 'success') await this.showPaid();
      return outcome;
    } finally {
      this.isPaying = false;
    }
  }

  async wear(assetId: string): Promise<void> {
    await this.repository.wear({ assetId });
    await Promise.all([this.refresh(), this.refreshUser()]);
  }

  /** What is shown stays until there is an answer, and when there is none. */
  async refresh(): Promise<void> {
    try {
      const fresh = await this.repository.lookUpMyAssets();
      this.update(({ data = [] }) => AsyncValue.data(inKnownOrder(fresh, data)));
      // Whoever pays now has seen what became of the last payment.
      for (const prettyNo of this.doubts.keys()) this.hasArrived(prettyNo, fresh);
    } catch (error) {
      Log.w('[PrettyNumbers] the numbers held stay as they are', error);
    }
  }

  /** Whether a payment in doubt was taken after all, which ends the doubt. */
  private hasArrived(prettyNo: string, held: readonly PrettyNoAssetRes[]): boolean {
    const doubt = this.doubts.get(prettyNo);
    return doubt !== undefined && endOf(held, prettyNo) > doubt.end && this.doubts.delete(prettyNo);
  }

  private async order(
    { prettyNo, assetId }: Wish,
    { pricingItemId, salePrice }: PrettyNoPricingItemRes,
    end: number,
    isWanted: () => boolean,
  ): Promise<PaymentOutcome> {
    if (!pricingItemId) return 'failure';
    // Where the balance can't be read, the service has the last word.
    const price = salePrice ?? 0;
    const balance = await refreshDiamondBalance(this.ref.container).catch(() => price);
    // Another account would pay for it.
    if (!this.ref.isCurrent || !isWanted()) return 'failure';
    if (balance < price) return 'insufficientDiamondBalance';
    const doubt = this.doubts.get(prettyNo);
    const orderNo =
      doubt?.pricingItemId === pricingItemId
        ? doubt.orderNo
        : assetId === undefined
          ? await this.repository.purchase({ prettyNo, pricingItemId })
          : await this.repository.renew({ assetId, pricingItemId });
    return orderNo ? this.payOrder(prettyNo, { orderNo, pricingItemId, end }) : 'failure';
  }

  /** A lost answer doesn't say that nothing was paid: the user's numbers do. */
  private async payOrder(prettyNo: string, order: Doubt): Promise<PaymentOutcome> {
    try {
      await this.repository.pay(order);
      this.doubts.delete(prettyNo);
      return 'success';
    } catch (error) {
      const refusal = isRefusal(error) ? error : null;
      if (refusal && LiveBusinessErrorCodes.isInsufficientDiamondBalance(refusal))
        return 'insufficientDiamondBalance';
      if (refusal) this.doubts.delete(prettyNo);
      else this.doubts.set(prettyNo, order);
      const held = refusal ? [] : await this.repository.lookUpMyAssets().catch(() => null);
      if (held && this.hasArrived(prettyNo, held)) return 'success';
      const errors = this.ref.container.handle(globalErrorProvider);
      if (held)
        errors.reportFailure(refusal, pick('支付失败，请稍后重试', 'Payment failed, please try again later'));
      else
        errors.reportError(
          pick(
            '暂时查不到付款结果，请稍后在“我的靓号”里查看',
            'The payment’s outcome is unknown. Please look at My IDs later.',
          ),
        );
      return 'failure';
    }
  }

  /** Nothing here can undo the payment. */
  private async showPaid(): Promise<void> {
    const { container } = this.ref;
    await Promise.all([
      this.refresh(),
      this.refreshUser(),
      syncDisplayedDiamondBalanceAfterMutation(container).catch((error) =>
        Log.w('[PrettyNumbers] the balance is unknown after a payment', error),
      ),
    ]);
  }

  private refreshUser(): Promise<void> {
    return this.ref.container.read(currentUserActionsProvider).refreshUser({ force: true });
  }

  private get repository() {
    return this.ref.handle(prettyNumberRepositoryProvider);
  }
}

/** Kept, since a payment goes on when its page is closed, and ends before another one begins. */
export const prettyNumbersProvider = provideController('prettyNumbersProvider', () => new PrettyNumbers(), {
  keep: 'account',
});
