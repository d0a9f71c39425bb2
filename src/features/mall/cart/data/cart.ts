/**
 * The cart: what the service says is in it, with what the user has changed since. Quantities are kept until the user goes
 * on, however often they are tapped; everything else is sent at once. Changes go out one after another, and one reading
 * follows the last of them.
 */
import { SerialQueue } from '@/core/async/serial-queue';
import { NetworkException } from '@/core/network/network-exception';
import { isRefusal } from '@/core/network/refusal';
import { AsyncValue } from '@/core/state/async-value';
import type { Container } from '@/core/state/container';
import { Controller, provide, provideAsync, provideController } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import {
  emptyCart,
  type MallCartLine,
  type MallExpiredCartLine,
  type MallShoppingCart,
} from '../../shop/domain/cart';
import type { MallCartCheckoutSnapshot } from '../../shop/domain/confirmation';
import type { CartRepository } from '../../shop/domain/repositories';
import {
  type CartEdit,
  cartWith,
  differentThingsIn,
  mallCartLineMaxPurchasableQty,
} from '../domain/cart-edits';
import { buildMallCartCheckoutSnapshot } from '../domain/checkout-snapshot';
import { cartRepositoryProvider } from './cart-repository';

const isGuest = (container: Container) => container.read(currentUserIdProvider) === null;

/** As the service has it. */
export const cartProvider = provideAsync<MallShoppingCart>(
  'mallCartProvider',
  async ({ container }) =>
    isGuest(container) ? emptyCart : container.read(cartRepositoryProvider).loadShoppingCart(),
  { keep: 'account' },
);

/** What was once put into it and isn't sold any more. */
export const expiredCartLinesProvider = provideAsync<readonly MallExpiredCartLine[]>(
  'mallCartExpiryListProvider',
  async ({ container }) =>
    isGuest(container) ? [] : container.read(cartRepositoryProvider).loadExpiryCartLines(),
  { of: 'account' },
);

interface UnsentQuantity {
  readonly edit: CartEdit;
  /** As it was before the first tap. */
  readonly line: MallCartLine;
  readonly more: number;
  /** The line may have been older than what the service had. */
  readonly wasInDoubt: boolean;
}

export class CartEdits extends Controller<readonly CartEdit[]> {
  private readonly queue = new SerialQueue();
  private readonly unsent = new Map<string, UnsentQuantity>();
  /** The service has them; the next cart does, too. */
  private carriedOut = new Set<CartEdit>();
  /** A change had no answer, and what is shown is from before it. */
  private isInDoubt = false;

  protected build(): readonly CartEdit[] {
    this.ref.listen(cartProvider, ({ status }) => {
      if (status !== 'data' || this.queue.size > 0) return;
      this.isInDoubt = false;
      this.drop(this.carriedOut);
    });
    return [];
  }

  /** So many more of a line, or fewer. The last piece is taken out by removing the line. */
  step(shown: MallCartLine, more: number): void {
    const { basketId } = shown;
    const before = this.unsent.get(basketId);
    const line = before?.line ?? shown;
    const moreInAll = (before?.more ?? 0) + more;
    const quantity = line.quantity + moreInAll;
    if (line.isComboChild || quantity < 1 || quantity > mallCartLineMaxPurchasableQty(line)) return;
    this.forget(basketId);
    if (moreInAll === 0) return;
    const edit = { kind: 'quantity', basketId, quantity } as const;
    const wasInDoubt = before?.wasInDoubt ?? this.isInDoubt;
    this.unsent.set(basketId, { edit, line, more: moreInAll, wasInDoubt });
    this.update((edits) => [...edits, edit]);
  }

  /** Sends the quantities that were chosen, and waits for all that is under way. Fails when one can't be had. */
  async flush(): Promise<void> {
    const unsent = [...this.unsent.values()];
    this.unsent.clear();
    try {
      await Promise.all(
        unsent.map(({ edit, line, more, wasInDoubt }) =>
          this.carryOut(
            (cart) =>
              wasInDoubt || this.isInDoubt
                ? cart.setCartItemQuantity(line, line.quantity + more)
                : cart.changeCartItemQuantity(line, more),
            edit,
          ),
        ),
      );
    } finally {
      await this.queue.idle();
    }
  }

  async check(lines: readonly MallCartLine[], checked: boolean): Promise<void> {
    const basketIds = lines.map(({ basketId }) => basketId);
    await this.carryOut((cart) => cart.checkCartItems(lines, checked), { kind: 'check', basketIds, checked });
  }

  /** Also of lines that aren't sold any more. */
  async remove(basketIds: readonly string[]): Promise<void> {
    for (const basketId of basketIds) this.forget(basketId);
    await this.carryOut((cart) => cart.removeCartItems(basketIds), { kind: 'removal', basketIds });
  }

  cleanExpired(): Promise<void> {
    return this.carryOut((cart) => cart.cleanExpiryCartLines());
  }

  add(wanted: Parameters<CartRepository['addProductToCart']>[0]): Promise<void> {
    return this.carryOut((cart) => cart.addProductToCart(wanted));
  }

  /** What is to be bought now: the checked lines, with the quantities that are shown. Null when there are none. */
  async prepareCheckout(): Promise<MallCartCheckoutSnapshot | null> {
    const { container } = this.ref;
    await this.flush();
    // One that can't be read anew is as it was.
    await container.refresh(cartProvider).catch(() => {});
    // Whoever has changed their mind meanwhile buys what they see.
    const { data } = container.read(shownCartProvider);
    return data ? buildMallCartCheckoutSnapshot(data) : null;
  }

  private async carryOut(send: (cart: CartRepository) => Promise<void>, edit?: CartEdit): Promise<void> {
    const { container } = this.ref;
    if (edit && !this.state.includes(edit)) this.update((edits) => [...edits, edit]);
    try {
      await this.queue.add(() => {
        // Somebody else has signed in, with a cart of their own.
        if (!this.ref.isCurrent) throw NetworkException.cancelled();
        return send(container.read(cartRepositoryProvider));
      });
      if (edit) this.carriedOut.add(edit);
    } catch (error) {
      if (edit) this.drop(new Set([edit]));
      if (!isRefusal(error)) this.isInDoubt = true;
      throw error;
    } finally {
      if (this.queue.size === 0 && this.ref.isCurrent) readCartAgain(container);
    }
  }

  private forget(basketId: string): void {
    const unsent = this.unsent.get(basketId);
    this.unsent.delete(basketId);
    if (unsent) this.drop(new Set([unsent.edit]));
  }

  private drop(dropped: ReadonlySet<CartEdit>): void {
    if (dropped.size === 0) return;
    this.carriedOut = new Set([...this.carriedOut].filter((edit) => !dropped.has(edit)));
    this.update((edits) => edits.filter((edit) => !dropped.has(edit)));
  }
}

export const cartEditsProvider = provideController('mallCartEditsProvider', () => new CartEdits(), {
  keep: 'account',
});

/** As the user sees it. */
export const shownCartProvider = provide<AsyncValue<MallShoppingCart>>('mallShownCartProvider', (ref) => {
  const edits = ref.watch(cartEditsProvider);
  const cart = ref.watch(cartProvider);
  const shown = cart.data && cartWith(edits, cart.data);
  if (cart.status === 'data') return AsyncValue.data(shown as MallShoppingCart);
  return cart.status === 'error' ? AsyncValue.error(cart.error, shown) : AsyncValue.loading(shown);
});

export const cartBadgeCountProvider = provide('mallCartBadgeCountProvider', (ref) =>
  ref.watch(cartProvider, ({ data }: AsyncValue<MallShoppingCart>) => (data ? differentThingsIn(data) : 0)),
);

export function readCartAgain(container: Container): void {
  container.invalidate(cartProvider);
  if (container.exists(expiredCartLinesProvider)) container.invalidate(expiredCartLinesProvider);
}
