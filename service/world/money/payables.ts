import { BusinessError } from '../../business-error';
import { type Order, orders } from '../mall/orders';
import { products } from '../mall/products';
import type { World } from '../world';
import { type Account, type Entry, ledger } from './ledger';
import type { Recharge } from './recharges';

/** Something that somebody owes money for, whatever they pay it with. */
export interface Payable {
  readonly subject: string;
  /** In fen. */
  readonly amount: number;
  readonly status: 'unpaid' | 'paid' | 'cancelled';
  /** Books it, once and for all. The money comes from an account, or from outside. */
  pay(from: Account | null): void;
}

function expectUnpaid({ status }: Payable): void {
  if (status !== 'unpaid') throw new BusinessError('409', '订单已支付或已取消');
}

export const mallPayable = (world: World, order: Order): Payable => ({
  subject: order.lines[0]?.name ?? '',
  amount: order.total,
  get status() {
    // One that has waited too long is cancelled when somebody looks.
    world.get(orders).everything();
    return order.status === 'unpaid' || order.status === 'cancelled' ? order.status : 'paid';
  },
  pay(from) {
    expectUnpaid(this);
    const moves = order.total > 0 ? [{ from, to: null, amount: order.total }] : [];
    world.get(ledger).book({ bizType: 'asset_pay', bizNo: order.number, remark: '商城购物', moves });
    world.get(orders).pay(order);
    for (const { productId, count } of order.lines) {
      const product = world.get(products).get(productId);
      if (product) product.sold += count;
    }
  },
});

/** What was paid for an order goes back to where it came from. */
export function payBack(world: World, { number }: Order, amount: number): void {
  const isPayment = ({ bizType, bizNo }: Entry) => bizType === 'asset_pay' && bizNo === number;
  const to = world.get(ledger).entries.find(isPayment)?.moves[0]?.from ?? null;
  const moves = [{ from: null, to, amount }];
  world.get(ledger).book({ bizType: 'refund', bizNo: number, remark: '商城退款', moves });
}

export const rechargePayable = (world: World, recharge: Recharge): Payable => ({
  subject: `${recharge.package.diamonds + recharge.package.bonus} 钻石`,
  amount: recharge.package.price,
  get status() {
    return recharge.status;
  },
  pay(from) {
    expectUnpaid(this);
    const { diamonds, bonus, price } = recharge.package;
    const wallet = { personId: recharge.buyerId, type: 'WALLET', asset: 'DIAMOND' } as const;
    world.get(ledger).book({
      bizType: 'recharge',
      bizNo: recharge.orderNo,
      remark: '',
      moves: [
        { from, to: null, amount: price },
        { from: null, to: wallet, amount: diamonds + bonus },
      ],
    });
    recharge.status = 'paid';
  },
});
