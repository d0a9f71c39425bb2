import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { isRefusal } from '@/core/network/refusal';
import { provide, type Ref } from '@/core/state/provider';
import { type CartEdits, cartEditsProvider } from '../../cart/data/cart';
import { checkoutRepositoryProvider } from '../../checkout/data/checkout-repository';
import { mallProductDetailProvider } from '../../goods/presentation/product/mall-product-detail-provider';
import type { MallOrderAfterSaleInvoiceDraft } from '../../shop/domain/invoice';
import type { MallOrderDetail, MallOrderDetailLine } from '../../shop/domain/order';
import type { MallProductReviewSubmission } from '../../shop/domain/review';
import { mallOrderDeliveryPackagesProvider, mallOrderDetailProvider } from './mall-order-detail-provider';
import { openOrderListsProvider } from './order-lists';
import { orderRepositoryProvider } from './order-repository';

/**
 * What buyers do with their orders, from whichever screen. An act ends when all who show the order show what came of it.
 * The user has been told of a failure by then, and what the service knows is shown as soon as it can be asked.
 */
export class MallOrderActions {
  /** Orders of which nobody knows how they stand, since the service couldn't be asked. */
  private readonly doubtful = new Set<string>();

  constructor(private readonly ref: Pick<Ref, 'container' | 'isCurrent'>) {}

  /** When the service can be asked again. */
  clearDoubts(): void {
    for (const orderNumber of this.doubtful) void this.invalidateOrder(orderNumber);
  }

  cancelOrder(orderNumber: string): Promise<void> {
    return this.act(orderNumber, () =>
      this.container.read(checkoutRepositoryProvider).cancelOrder(orderNumber),
    );
  }

  confirmReceipt(orderNumber: string): Promise<void> {
    return this.act(orderNumber, () => this.orders.confirmReceipt(orderNumber));
  }

  /** Answers what to tell the user. */
  deleteOrder(orderNumber: string): Promise<string> {
    return this.whileListsWait(async () => {
      try {
        const words = await this.orders.deleteOrder(orderNumber);
        this.doubtful.delete(orderNumber);
        for (const list of this.lists) list.drop(orderNumber);
        return words;
      } catch (error) {
        await this.invalidateOrder(orderNumber);
        throw error;
      }
    });
  }

  async submitReviews(orderNumber: string, submission: MallProductReviewSubmission): Promise<void> {
    await this.orders.submitProductReviews(submission).catch((error) => {
      // Only lists know what has been reviewed.
      this.readListsAnew(orderNumber);
      throw error;
    });
    for (const list of this.lists) list.markReviewed(orderNumber);
  }

  /** Asks for one, or for another one in its place. */
  applyInvoice(draft: MallOrderAfterSaleInvoiceDraft): Promise<void> {
    return this.act(draft.orderNumber, () => this.orders.applyOrderInvoice(draft));
  }

  cancelInvoice(orderNumber: string, orderInvoiceId: string): Promise<void> {
    return this.act(orderNumber, () => this.orders.cancelOrderInvoice(orderInvoiceId));
  }

  /** One of each thing that is still sold, in its usual variant. Answers how many. */
  async addOrderItemsToCart({ orderItemDtos: lines }: MallOrderDetail): Promise<number> {
    // It takes nothing any more once somebody else has signed in.
    const cart = this.container.handle(cartEditsProvider);
    let added = 0;
    for (const line of lines) if (await this.addToCart(cart, line).catch(() => false)) added++;
    return added;
  }

  /** Has the order read anew for all who show it; after whatever may have changed it. */
  async invalidateOrder(orderNumber: string): Promise<void> {
    // It is nobody's business any more once somebody else has signed in.
    if (!this.ref.isCurrent) return;
    this.container.invalidate(mallOrderDeliveryPackagesProvider(orderNumber));
    const wasDoubtful = this.doubtful.has(orderNumber);
    this.doubtful.add(orderNumber);
    try {
      const order = await this.container.refresh(mallOrderDetailProvider(orderNumber));
      this.doubtful.delete(orderNumber);
      // A list that was read in the meantime shows already where the order stands, so that nobody saw it move.
      if (wasDoubtful) for (const list of this.lists) if (list.misses(order)) void list.load();
    } catch (error) {
      // There is no such order any more. Otherwise it stays in doubt; the user has been told.
      if (isRefusal(error) && this.doubtful.delete(orderNumber)) this.readListsAnew(orderNumber);
    }
  }

  /** For whoever comes back from an order's page or hears of it: the shop may have gone on meanwhile. */
  async lookAgain(orderNumber: string): Promise<void> {
    // One that was deleted there is in no list any more.
    if ([...this.lists].some((list) => list.shows(orderNumber))) await this.invalidateOrder(orderNumber);
  }

  private act(orderNumber: string, does: () => Promise<void>): Promise<void> {
    return this.whileListsWait(async () => {
      // A failed one may have happened all the same.
      try {
        await does();
      } finally {
        await this.invalidateOrder(orderNumber);
      }
    });
  }

  private whileListsWait<T>(does: () => Promise<T>): Promise<T> {
    const act = does();
    for (const list of this.lists) list.waitFor(act);
    return act;
  }

  private async addToCart(
    cart: Pick<CartEdits, 'add'>,
    { prodId: id, prodCount }: MallOrderDetailLine,
  ): Promise<boolean> {
    const prodId = id.trim();
    if (!prodId || prodCount <= 0) return false;
    const {
      shopId,
      selectedSkuId: skuId,
      skuChoices,
    } = await this.container.ask(mallProductDetailProvider(prodId));
    const isThere = skuChoices.some((choice) => choice.skuId === skuId && choice.stock > 0);
    if (!shopId || !skuId || !isThere) return false;
    await cart.add({ prodId, shopId, skuId, quantity: 1 });
    return true;
  }

  private readListsAnew(orderNumber: string): void {
    for (const list of this.lists) if (list.mayShow(orderNumber)) void list.load();
  }

  private get container() {
    return this.ref.container;
  }

  private get orders() {
    return this.container.read(orderRepositoryProvider);
  }

  private get lists() {
    return this.container.read(openOrderListsProvider);
  }
}

export const mallOrderActionsProvider = provide(
  'mallOrderActionsProvider',
  (ref) => {
    const actions = new MallOrderActions(ref);
    ref.listen(networkReachabilityRecoveryProvider, () => actions.clearDoubts());
    return actions;
  },
  { keep: 'account' },
);
