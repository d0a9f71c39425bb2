import { provide, type Ref } from '@/core/state/provider';
import { mallOrderActionsProvider } from '../../orders/data/mall-order-actions';
import type { MallRefundApplication, MallRefundSummary, MallReturnShipment } from '../../shop/domain/refund';
import { mallRefundDetailProvider } from './mall-refund-detail-provider';
import { openRefundListsProvider } from './refund-list';
import { refundRepositoryProvider } from './refund-repository';

type Known = Pick<MallRefundSummary, 'refundSn' | 'orderNumber'>;

/** What buyers do about refunds. An act ends when its refund and its order are shown as they are then. */
export class MallRefundActions {
  constructor(private readonly ref: Pick<Ref, 'container' | 'isCurrent'>) {}

  /** A new one has no number yet, and is found by looking for it. */
  async apply(application: MallRefundApplication): Promise<void> {
    const { orderNumber } = application.orderDetail;
    try {
      await this.refunds.submitRefundApplication(application);
    } finally {
      if (this.ref.isCurrent) {
        for (const list of this.lists) void list.load();
        void this.container.read(mallOrderActionsProvider).invalidateOrder(orderNumber);
      }
    }
  }

  updateRefundAmount(refund: Known, amount: number): Promise<void> {
    return this.act(refund, () => this.refunds.updateRefundAmount(refund.refundSn, amount));
  }

  cancelApplication(refund: Known): Promise<void> {
    return this.act(refund, () => this.refunds.cancelRefundApplication(refund.refundSn));
  }

  ship(refund: Known, shipment: MallReturnShipment, isCorrection: boolean): Promise<void> {
    return this.act(refund, () => this.refunds.submitReturnShipment(shipment, isCorrection));
  }

  async refreshRefundScope({ refundSn, orderNumber }: Known): Promise<void> {
    // It is nobody's business any more once somebody else has signed in.
    if (!this.ref.isCurrent) return;
    const order = orderNumber.trim();
    await Promise.all([
      this.container
        .refresh(mallRefundDetailProvider(refundSn))
        .catch(() => Promise.all([...this.lists].map((list) => list.load()))),
      order && this.container.read(mallOrderActionsProvider).invalidateOrder(order),
    ]);
  }

  /** For whoever hears of it: the shop may have gone on meanwhile. */
  async lookAgain(refundSn: string): Promise<void> {
    const refund = await this.container.refresh(mallRefundDetailProvider(refundSn));
    await this.container.read(mallOrderActionsProvider).lookAgain(refund.orderNumber);
  }

  private async act(refund: Known, does: () => Promise<void>): Promise<void> {
    try {
      await does();
    } catch (error) {
      // It may have happened all the same.
      void this.refreshRefundScope(refund);
      throw error;
    }
    await this.refreshRefundScope(refund);
  }

  private get container() {
    return this.ref.container;
  }

  private get refunds() {
    return this.container.read(refundRepositoryProvider);
  }

  private get lists() {
    return this.container.read(openRefundListsProvider);
  }
}

export const mallRefundActionsProvider = provide(
  'mallRefundActionsProvider',
  (ref) => new MallRefundActions(ref),
  { keep: 'account' },
);
