/*
 * Draws the bar under the cart, which either sums up and leads to checkout or, while managing,
 * removes lines. Cart lines keep their tick in the cart itself and change it through the edits;
 * expired lines have theirs in a list of ids that the parent holds. Both are joined for the
 * select-all box and for removal. Checkout and removal wait for the edits before they go on, so a
 * failure there stops the steps after it.
 */
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MallSubmitOrderRoute } from '@/shared/routes/mall-routes';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { mvAccentGradient } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { emptyCart } from '../../shop/domain/cart';
import { openCheckout } from '../../shop/domain/open-checkout';
import { cartEditsProvider, expiredCartLinesProvider, shownCartProvider } from '../data/cart';
import styles from './mall-cart-bottom-bar.module.css';
import type { MallCartChoice } from './mall-cart-rows';

export interface MallCartBottomBarProps extends MallCartChoice {
  readonly onManaged: () => void;
}

export function MallCartBottomBar({
  manages,
  chosenExpired,
  onChooseExpired,
  onManaged,
}: MallCartBottomBarProps) {
  const edits = useHandle(cartEditsProvider);
  // Takes whatever data there is, so a cart that is being read again or failed to load still shows
  // its last lines.
  const cart = useWatch(shownCartProvider, ({ data }) => data) ?? emptyCart;
  const expired = useWatch(expiredCartLinesProvider, ({ data }) => data) ?? [];

  // Outside managing, lines that aren't offered don't count, or one of them left unticked would
  // keep the box from ever being full.
  const lines = manages ? cart.lines : cart.lines.filter(({ isOffered }) => isOffered);
  const choosable = manages ? expired : [];
  // The length is tested first because every() is true of an empty list, which would tick the box
  // of an empty cart.
  const isAll =
    lines.length + choosable.length > 0 &&
    lines.every(({ checked }) => checked) &&
    choosable.every(({ basketId }) => chosenExpired.includes(basketId));
  const checkAll = () => {
    // With two of three lines ticked isAll is false, so all three are sent as checked; the next
    // tap sends them as unchecked.
    if (lines.length > 0) void edits.check(lines, !isAll);
    // The service isn't told of these; the parent's list is replaced as a whole.
    if (manages) onChooseExpired(isAll ? [] : expired.map(({ basketId }) => basketId));
  };
  return (
    <div className={styles.bar}>
      <MvTapSurface
        role="checkbox"
        aria-checked={isAll}
        className={styles.all}
        disabled={lines.length + choosable.length === 0}
        onTap={checkAll}
      >
        <MvSvg icon={isAll ? MvSvgIcon.agreedTrueRed : MvSvgIcon.agreedFalse} size={18} />
        {pick('全选', 'Select all')}
      </MvTapSurface>
      {manages ? (
        <Removal chosenExpired={chosenExpired} onRemoved={onManaged} />
      ) : (
        <>
          <div className={styles.sums}>
            <span>
              {pick('合计: ', 'Total: ')}
              <MvPrice price={cart.finalAmount} />
            </span>
            {cart.reduceAmount > 0 && (
              <small>
                {pick('共优惠: ', 'Saved ')}
                <MvPrice price={cart.reduceAmount} style={SAVED} />
              </small>
            )}
          </div>
          <div className={styles.act}>
            <ToCheckout count={cart.checkedCount} />
          </div>
        </>
      )}
    </div>
  );
}

const SAVED = { fontSize: 'inherit', color: 'inherit' };

/**
 * A function, so the words are picked when they are shown and not once when the module loads.
 */
const selectFirst = () => pick('请先选择商品', 'Select items first');

function ToCheckout({ count }: { count: number }) {
  const screen = useScreen();
  const edits = useHandle(cartEditsProvider);
  const [isBusy, checkOut] = useOneAtATime(async () => {
    // Stops before any kept quantity is sent.
    if (count < 1) return MvToast.show(screen, selectFirst());
    // Sends the kept quantities, reads the cart anew and builds the snapshot from what is shown
    // then.
    const goods = await edits.prepareCheckout();
    // That may have taken a while; a user who has gone elsewhere meanwhile isn't pulled into the
    // checkout.
    if (!screen.isOnTop) return;
    // The count was from before the new reading, which may have left nothing to buy.
    if (!goods) return MvToast.show(screen, selectFirst());
    void screen.push(MallSubmitOrderRoute.to({}, openCheckout(screen.container, { goods })));
  });
  return (
    <MvButton
      gradient={mvAccentGradient}
      size="large"
      height={44}
      label={pick(`结算(${count})`, `Checkout (${count})`)}
      loading={isBusy}
      onPressed={() => void checkOut()}
    />
  );
}

interface RemovalProps {
  readonly chosenExpired: readonly string[];
  readonly onRemoved: () => void;
}

function Removal({ chosenExpired, onRemoved }: RemovalProps) {
  const screen = useScreen();
  const edits = useHandle(cartEditsProvider);
  const lines = useWatch(shownCartProvider, ({ data }) => data?.lines) ?? [];
  const expired = useWatch(expiredCartLinesProvider, ({ data }) => data) ?? [];
  // Two ticked lines and one chosen expired line give three ids, and the button says 3.
  const chosen = [
    ...lines.filter(({ checked }) => checked),
    ...expired.filter(({ basketId }) => chosenExpired.includes(basketId)),
  ].map(({ basketId }) => basketId);
  const [isRemoving, remove] = useOneAtATime(async () => {
    if (chosen.length === 0) return MvToast.show(screen, selectFirst());
    // The ids asked about are the ones removed afterwards, even if the cart changes while the
    // dialog is open.
    const isSure = await MvDialog.show(screen, pick('删除', 'Delete'), {
      variant: 'mallGradient',
      message: pick('确定删除所选商品？', 'Remove selected items from cart?'),
    });
    if (!isSure) return;
    // Also drops quantities of these lines that weren't sent yet. When it fails, the parent isn't
    // told and no toast comes.
    await edits.remove(chosen);
    // Before the check below, since the parent has to know even when the screen isn't shown any
    // more.
    onRemoved();
    if (screen.isShown) MvToast.show(screen, pick('已删除', 'Removed'));
  });
  // Carries no edit, so the expired rows stay until the reading that follows the last queued
  // change.
  const [isCleaning, clean] = useOneAtATime(async () => {
    await edits.cleanExpired();
    if (screen.isShown) MvToast.show(screen, pick('已清空失效商品', 'Invalid items cleared'));
  });
  return (
    <div className={styles.acts}>
      <MvButton
        variant="outline"
        size="large"
        label={pick('清理失效', 'Clear invalid')}
        disabled={expired.length === 0}
        loading={isCleaning}
        onPressed={() => void clean()}
      />
      <MvButton
        gradient={mvAccentGradient}
        size="large"
        label={pick(`删除(${chosen.length})`, `Delete (${chosen.length})`)}
        loading={isRemoving}
        onPressed={() => void remove()}
      />
    </div>
  );
}
