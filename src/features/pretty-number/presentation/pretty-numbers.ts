import { globalErrorProvider } from '@/core/errors/global-error';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type {
  PrettyNoAssetRes,
  PrettyNoMallItemRes,
  PrettyNoPricingItemRes,
} from '@/core/network/api/user/pretty-no-api';
import { ApiException } from '@/core/network/api-exception';
import { LiveBusinessErrorCodes } from '@/core/network/live-business-error-codes';
import { AsyncValue } from '@/core/state/async-value';
import { listPage, PagedList } from '@/core/state/paged-list';
import {
  AsyncController,
  provideAsync,
  provideController,
  provideControllerFamily,
} from '@/core/state/provider';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import { syncDisplayedDiamondBalanceAfterMutation } from '@/shared/asset/diamond-balance';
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

const holdingOf = (all: readonly PrettyNoAssetRes[], prettyNo: string) =>
  all.find((one) => one.prettyNo === prettyNo) ?? null;

/** A number to be bought, or one of one's own to be kept. */
export type Wish =
  | { readonly prettyNo: string; readonly assetId?: undefined }
  | { readonly prettyNo: string; readonly assetId: string };

export type PaymentOutcome = 'success' | 'failure' | 'insufficientDiamondBalance';

/** The numbers that the user holds, and what they do with them. One purchase runs at a time. */
export class PrettyNumbers extends AsyncController<readonly PrettyNoAssetRes[]> {
  private isPaying = false;

  protected override load(): Promise<readonly PrettyNoAssetRes[]> {
    return this.repository.getMyAssets();
  }

  /** The user has been told of a failure, but not that the diamonds don't suffice. */
  async pay(wish: Wish, { pricingItemId }: PrettyNoPricingItemRes): Promise<PaymentOutcome> {
    if (this.isPaying || !pricingItemId) return 'failure';
    this.isPaying = true;
    try {
      const before = holdingOf(await this.repository.getMyAssets(), wish.prettyNo);
      const orderNo =
        wish.assetId === undefined
          ? await this.repository.purchase({ prettyNo: wish.prettyNo, pricingItemId })
          : await this.repository.renew({ assetId: wish.assetId, pricingItemId });
      if (!orderNo) return 'failure';
      const outcome = await this.payOrder(orderNo, wish.prettyNo, before?.expireTimeMillis ?? 0);
      if (outcome === 'success') await this.showPaid();
      return outcome;
    } catch {
      // The repository has told the user.
      return 'failure';
    } finally {
      this.isPaying = false;
    }
  }

  async wear(assetId: string): Promise<boolean> {
    try {
      await this.repository.wear({ assetId });
    } catch {
      return false;
    }
    await Promise.all([this.refresh(), this.refreshUser()]);
    return true;
  }

  /** What is shown stays until there is an answer, and when there is none. */
  async refresh(): Promise<void> {
    try {
      const fresh = await this.repository.lookUpMyAssets();
      this.update(({ data = [] }) => AsyncValue.data(inKnownOrder(fresh, data)));
    } catch (error) {
      Log.w('[PrettyNumbers] the numbers held stay as they are', error);
    }
  }

  /** A lost answer doesn't say that nothing was paid: the user's numbers do. */
  private async payOrder(orderNo: string, prettyNo: string, endBefore: number): Promise<PaymentOutcome> {
    try {
      await this.repository.pay({ orderNo });
      return 'success';
    } catch (error) {
      const refusal = error instanceof ApiException && !error.isTechnical ? error : null;
      if (refusal && LiveBusinessErrorCodes.isInsufficientDiamondBalance(refusal))
        return 'insufficientDiamondBalance';
      const held = refusal ? null : await this.lookUp(prettyNo).catch(() => undefined);
      if (held && (held.expireTimeMillis ?? 0) > endBefore) return 'success';
      const errors = this.ref.container.handle(globalErrorProvider);
      if (held === undefined)
        errors.reportError(
          pick(
            '暂时查不到付款结果，请稍后在“我的靓号”里查看',
            'The payment’s outcome is unknown. Please look at My IDs later.',
          ),
        );
      else
        errors.reportFailure(refusal, pick('支付失败，请稍后重试', 'Payment failed, please try again later'));
      return 'failure';
    }
  }

  private async lookUp(prettyNo: string): Promise<PrettyNoAssetRes | null> {
    return holdingOf(await this.repository.lookUpMyAssets(), prettyNo);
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
