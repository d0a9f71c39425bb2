/*
 * Opens a product's coupons in a draggable sheet, either to claim one or to pick one. Both ways go
 * through openSheetOf, which wraps their content in the same Sheet and gives a promise for what
 * the sheet is closed with. Picking closes it with the coupon tapped. Claiming keeps its own copy
 * of the list, asks the repository for the coupon, invalidates the product's coupon provider and
 * closes without a result.
 */
import { type ReactNode, useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { AnimatedValue } from '@/core/motion/animated-value';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { isGuest } from '@/shared/community/ensure-community-login';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvButton } from '@/uikit/common/button/mv-button';
import { DraggableSheet } from '@/uikit/feedback/draggable-sheet/draggable-sheet';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import { MvMotion, mvAccentGradient, mvColor, mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import type { MallProductCouponBrief } from '../../../shop/domain/coupon';
import { goodsRepositoryProvider } from '../../data/goods-repository';
import { MallProductCouponCard } from './mall-product-coupon-card';
import styles from './mall-product-coupon-sheet.module.css';
import { mallProductCouponsProvider } from './mall-product-coupons-provider';

type Coupons = readonly MallProductCouponBrief[];

/**
 * Shares of the screen's height. Two coupons on a height of 1000 give (2 * 152 + 232) / 1000 =
 * 0.536, which lies between the two and is used as it is.
 */
const LOWEST = 0.45;
const HIGHEST = 0.65;
/** Pulled down so far, in pixels, it closes. */
const PULL = 80;

/** As a part of the screen, so that the coupons have room as far as that is reasonable. */
export const mallProductCouponSheetInitialChildSize = (count: number, screenHeight: number) =>
  screenHeight <= 0 ? LOWEST : Math.min(HIGHEST, Math.max(LOWEST, (count * 152 + 232) / screenHeight));

/** Shows a product's coupons, of which the user can take one. */
export async function showMallProductCouponSheet(
  screen: ScreenContext,
  prodId: string,
  coupons: Coupons,
): Promise<void> {
  await openSheetOf(screen, coupons, <ClaimCoupons prodId={prodId} initial={coupons} />);
}

/** Has the user choose one of their coupons; ends with nothing when they would rather not. */
export function pickMallProductCoupon(
  screen: ScreenContext,
  { coupons, selectedId }: { readonly coupons: Coupons; readonly selectedId: string | null },
): Promise<MallProductCouponBrief | undefined> {
  return openSheetOf(screen, coupons, <PickCoupon coupons={coupons} selectedId={selectedId} />);
}

/**
 * R is the type of what the content hands to close. Nothing checks it against the content, so the
 * two must be kept in step by hand.
 */
function openSheetOf<R>(screen: ScreenContext, coupons: Coupons, content: ReactNode) {
  return screen.open<R>({
    enterMs: MvMotion.resolveDuration(mvMotion.overlayEnter),
    exitMs: MvMotion.resolveDuration(mvMotion.overlayExit),
    draw: () => <Sheet count={coupons.length}>{content}</Sheet>,
  });
}

function Sheet({ count, children }: { readonly count: number; readonly children: ReactNode }) {
  const { height } = screenMetrics.value;
  // Worked out once, so the resting height doesn't jump when the screen's height changes while the
  // sheet is open. With many coupons it equals HIGHEST, and both snaps are then the same.
  const [initial] = useState(() => mallProductCouponSheetInitialChildSize(count, height));
  // Kept in state so that each render gets the same instance; a new one would forget how far the
  // sheet was dragged.
  const [size] = useState(() => new AnimatedValue(initial));
  const title = pick('优惠券', 'Coupons');
  return (
    // It opens as low as it may rest: beneath that it must still have a way down, or no finger could close it.
    <DraggableSheet
      size={size}
      label={title}
      min={initial - PULL / Math.max(1, height)}
      max={HIGHEST}
      snaps={[initial, HIGHEST]}
    >
      <div className={styles.sheet}>
        <h2 className={styles.title}>{title}</h2>
        {children}
      </div>
    </DraggableSheet>
  );
}

interface CouponListProps {
  readonly coupons: Coupons;
  readonly isSelected: (coupon: MallProductCouponBrief) => boolean;
  readonly onTap: (coupon: MallProductCouponBrief) => void;
}

/**
 * The key takes couponUserId as well, so that one coupon held twice still gives two keys. For a
 * coupon with no such id that part reads null.
 */
function CouponList({ coupons, isSelected, onTap }: CouponListProps) {
  if (coupons.length === 0) return <EmptyView size="compact" message={pick('暂无可用', 'None available')} />;
  return (
    <MvScrollView className={styles.list}>
      {coupons.map((coupon) => (
        <MallProductCouponCard
          key={`${coupon.couponId}-${coupon.couponUserId}`}
          coupon={coupon}
          isSelected={isSelected(coupon)}
          onTap={() => onTap(coupon)}
        />
      ))}
    </MvScrollView>
  );
}

function PickCoupon({
  coupons,
  selectedId,
}: {
  readonly coupons: Coupons;
  readonly selectedId: string | null;
}) {
  // The sheet's own screen, so closing it with the coupon settles the promise that
  // pickMallProductCoupon returned.
  const sheet = useScreen();
  return (
    <CouponList
      coupons={coupons}
      isSelected={({ couponId }) => couponId === selectedId}
      onTap={(coupon) => sheet.close(coupon)}
    />
  );
}

function ClaimCoupons({ prodId, initial }: { readonly prodId: string; readonly initial: Coupons }) {
  const sheet = useScreen();
  const { container } = sheet;
  // A copy, since the element was made with a fixed list when the sheet opened: refreshing the
  // provider doesn't reach it.
  const [coupons, setCoupons] = useState(initial);
  const [selectedId, select] = useState(initial[0]?.couponId);
  // Looked up anew on each render, so it carries the changed canReceive after a claim. With an
  // empty list it is undefined and the button isn't drawn.
  const coupon = coupons.find(({ couponId }) => couponId === selectedId);

  const [isClaiming, claim] = useOneAtATime(async ({ couponId }: MallProductCouponBrief) => {
    // A guest is sent to the login and nothing is claimed; the sheet isn't closed here.
    if (isGuest(sheet)) return AppRouteFacade.pushLogin(sheet);
    // If this throws, none of the steps below run, so the list stays unchanged and the sheet isn't
    // closed by the claim.
    const words = await container.read(goodsRepositoryProvider).receiveProductCoupon(couponId);
    // Comes before the check below, because the coupon is taken even if the user has closed the
    // sheet meanwhile, and the product's list is out of date either way.
    container.invalidate(mallProductCouponsProvider(prodId));
    // The user may have left during the wait; then there is no toast and no second close.
    if (!sheet.isShown) return;
    // A coupon that can already be used loses its button with this, even while the sheet is on its
    // way out.
    setCoupons((all) =>
      all.map((other) => (other.couponId === couponId ? { ...other, canReceive: false } : other)),
    );
    MvToast.show(sheet, words, { type: 'success' });
    sheet.close();
  });

  // While a claim runs, taps on the list don't move the selection, so the marked coupon stays the
  // one being claimed. There is no button for a coupon that can be used and not received again.
  return (
    <>
      <CouponList
        coupons={coupons}
        isSelected={({ couponId }) => couponId === selectedId}
        onTap={({ couponId }) => !isClaiming && select(couponId)}
      />
      {coupon && (coupon.canReceive || !coupon.canUse) && (
        <div className={styles.foot}>
          <MvButton
            size="large"
            width={Number.POSITIVE_INFINITY}
            height={44}
            gradient={mvAccentGradient}
            // It can be taken, but not be used yet.
            backgroundColor={coupon.canReceive && !coupon.canUse ? mvColor.textDisabled : undefined}
            label={pick('立即领取', 'Claim')}
            loading={isClaiming}
            onPressed={() => claim(coupon)}
          />
        </div>
      )}
    </>
  );
}
