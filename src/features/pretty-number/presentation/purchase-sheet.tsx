/*
 * Takes the user from a number to a paid package. `buyPrettyNumber` checks the number and the
 * login, then `choosePackage` opens the sheet and gives it a `pay` bound to the wish; a renewal
 * has a wish with an `assetId`, which also changes the texts. The payment itself runs in the
 * controller behind `prettyNumbersProvider` and isn't stopped by closing the sheet, so
 * `choosePackage` keeps its promise and waits for it.
 */
import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';
import type { PrettyNoMallItemRes, PrettyNoPricingItemRes } from '@/core/network/api/user/pretty-no-api';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { offerDiamonds } from '@/shared/asset/diamond-recharge-sheet';
import { ensureCommunityLogin } from '@/shared/community/ensure-community-login';
import { MvButton } from '@/uikit/common/button/mv-button';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvPlanPromoTag } from '@/uikit/common/tag/mv-plan-promo-tag';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { mvAccentGradient } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { packageNameOf, shownPriceOf } from '../domain/pretty-number';
import { CurrentPrettyNumberBadge } from './current-pretty-number-badge';
import { type PaymentOutcome, prettyNumbersProvider, type Wish } from './pretty-numbers';
import styles from './purchase-sheet.module.css';

/** `onPaid` is told when the number is the user's, also if they have closed the sheet meanwhile. */
export async function buyPrettyNumber(
  screen: ScreenContext,
  item: PrettyNoMallItemRes,
  onPaid: () => void,
): Promise<void> {
  const { prettyNo, pricingItems } = item;
  if (!prettyNo) {
    MvToast.show(
      screen,
      pick('所选靓号为空，请联系客服', 'The selected number is empty. Please contact customer service.'),
    );
    return;
  }
  // The login comes before the sheet; without one this ends and no sheet opens. Missing packages
  // become an empty list, for which the sheet shows a disabled button.
  if (await ensureCommunityLogin(screen))
    await choosePackage(screen, { prettyNo }, pricingItems ?? [], onPaid);
}

/** Ends when the sheet has closed, and what is being paid by then has an end too: until that, nothing else can be paid. */
export async function choosePackage(
  screen: ScreenContext,
  wish: Wish,
  packages: readonly PrettyNoPricingItemRes[],
  onPaid?: () => void,
): Promise<void> {
  const title = wish.assetId === undefined ? pick('立即购买', 'Buy now') : pick('续费', 'Renew');
  // Already settled, so that a sheet closed without a payment holds nobody up.
  let payment: Promise<unknown> = Promise.resolve();
  const pay: Pay = (chosen, isWanted) => {
    const outcome = screen.container.handle(prettyNumbersProvider).pay(wish, chosen, isWanted);
    // Kept here as well as returned, because the sheet may be gone before it settles. Another
    // attempt in the same sheet, say after buying diamonds, takes its place.
    payment = outcome;
    return outcome;
  };
  const sheet = <PrettyNumberPurchaseSheet wish={wish} packages={packages} pay={pay} onPaid={onPaid} />;
  await MvBottomSheet.show(screen, sheet, { title });
  // Read only after the sheet has closed, so this is the last attempt. If that one throws, so does
  // this function.
  await payment;
}

/**
 * `isWanted` is a function and not a value, since it is asked later, when the balance has been
 * read and the order is about to be made.
 */
type Pay = (chosen: PrettyNoPricingItemRes, isWanted: () => boolean) => Promise<PaymentOutcome>;

interface PrettyNumberPurchaseSheetProps {
  readonly wish: Wish;
  readonly packages: readonly PrettyNoPricingItemRes[];
  readonly pay: Pay;
  readonly onPaid: (() => void) | undefined;
}

function PrettyNumberPurchaseSheet({ wish, packages, pay, onPaid }: PrettyNumberPurchaseSheetProps) {
  const screen = useScreen();
  // The first package is chosen beforehand. With an empty list nothing is selected: there is no
  // total, and `confirm` returns without paying.
  const [selected, select] = useState(packages[0]);
  const [isPaying, confirm] = useOneAtATime(async () => {
    if (!selected) return;
    // Closing the sheet before the order is made prevents it. Once the order has been asked for,
    // closing changes nothing and the lines below still run.
    const outcome = await pay(selected, () => screen.isShown);
    // The sheet stays open after the offer, since the outcome isn't a success, and the user can
    // confirm again with the same package.
    if (outcome === 'insufficientDiamondBalance') await offerDiamonds(screen);
    // The words for a failed payment come from the controller, so nothing is added here.
    if (outcome !== 'success') return;
    // Comes before the sheet closes and doesn't ask whether it is still shown: the page beneath
    // has to learn of the new number either way.
    onPaid?.();
    // Shown without a screen, as the sheet's own is about to close or has closed already.
    MvToast.show(
      null,
      wish.assetId === undefined
        ? pick('购买成功', 'Purchase successful')
        : pick('续费成功', 'Renewal successful'),
    );
    screen.close();
  });
  return (
    <div className={styles.sheet}>
      <div className={styles.number}>
        <CurrentPrettyNumberBadge number={wish.prettyNo} />
      </div>
      <h3>{pick('选择开通时长', 'Select Duration')}</h3>
      <div className={styles.packages} inert={isPaying}>
        {packages.map((one) => (
          <MvTapSurface
            key={one.pricingItemId}
            className={styles.package}
            aria-pressed={one === selected}
            onTap={() => select(one)}
          >
            {(one.giftDays ?? 0) >= 1 && (
              <span className={styles.gift}>
                <MvPlanPromoTag
                  label={pick(
                    `送${one.giftDays}天`,
                    one.giftDays === 1 ? '+1 day free' : `+${one.giftDays} days free`,
                  )}
                  gradient={mvAccentGradient}
                />
              </span>
            )}
            <span>{packageNameOf(one)}</span>
            <Price amount={shownPriceOf(one)} />
          </MvTapSurface>
        ))}
      </div>
      <div className={styles.foot}>
        <span>{pick('总计：', 'Total:')}</span>
        {selected && <Price amount={shownPriceOf(selected)} />}
        <MvButton
          gradient={mvAccentGradient}
          style={{ padding: '10px 36px' }}
          label={wish.assetId === undefined ? pick('立即购买', 'Buy now') : pick('立即续费', 'Renew now')}
          loading={isPaying}
          disabled={!selected}
          onPressed={() => void confirm()}
        />
      </div>
    </div>
  );
}

function Price({ amount }: { readonly amount: number }) {
  return (
    <span className={styles.price}>
      <img src={AppLocalImageEnum.diamond} alt={pick('钻石', 'Diamonds')} />
      {AmountFormatter.amount(amount)}
    </span>
  );
}
