import type { Container } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import { readCartAgain } from '../../cart/data/cart';
import { cartRepositoryProvider } from '../../cart/data/cart-repository';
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
  constructor(private readonly container: Container) {}

  cancelOrder(orderNumber: string): Promise<void> {
    return this.act(orderNumber, () =>
      this.container.read(checkoutRepositoryProvider).cancelOrder(orderNumber),
    );
  }

  confirmReceipt(orderNumber: string): Promise<void> {
    return this.act(orderNumber, () => this.orders.confirmReceipt(orderNumber));
  }

  /** Answers what to tell the user. */
  async deleteOrder(orderNumber: string): Promise<string> {
    const words = await this.orders.deleteOrder(orderNumber).catch((error) => {
      void this.invalidateOrder(orderNumber);
      throw error;
    });
    for (const list of this.lists) list.drop(orderNumber);
    return words;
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
    let added = 0;
    for (const line of lines) if (await this.addToCart(line).catch(() => false)) added++;
    if (added > 0) readCartAgain(this.container);
    return added;
  }

  /** Has the order read anew for all who show it; after whatever may have changed it. */
  async invalidateOrder(orderNumber: string): Promise<void> {
    this.container.invalidate(mallOrderDeliveryPackagesProvider(orderNumber));
    await this.container
      .refresh(mallOrderDetailProvider(orderNumber))
      .catch(() => this.readListsAnew(orderNumber));
  }

  private async act(orderNumber: string, does: () => Promise<void>): Promise<void> {
    try {
      await does();
    } catch (error) {
      // It may have happened all the same.
      void this.invalidateOrder(orderNumber);
      throw error;
    }
    await this.invalidateOrder(orderNumber);
  }

  private async addToCart({ prodId: id, prodCount }: MallOrderDetailLine): Promise<boolean> {
    const prodId = id.trim();
    if (!prodId || prodCount <= 0) return false;
    const {
      shopId,
      selectedSkuId: skuId,
      skuChoices,
    } = await this.container.future(mallProductDetailProvider(prodId));
    const isThere = skuChoices.some((choice) => choice.skuId === skuId && choice.stock > 0);
    if (!shopId || !skuId || !isThere) return false;
    await this.container
      .read(cartRepositoryProvider)
      .addProductToCart({ prodId, shopId, skuId, quantity: 1 });
    return true;
  }

  private readListsAnew(orderNumber: string): void {
    for (const list of this.lists) if (list.shows(orderNumber)) void list.readAnew();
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
  (ref) => new MallOrderActions(ref.container),
  { keep: 'app' },
);
