/*
 * Puts up a bottom sheet that takes a payment password and hands it to the `BalancePayment` it was
 * given. The typed digits live in the component's state, and the sixth one starts `payment.pay`. A
 * null from that call closes the sheet after a toast, while words of refusal are shown and the
 * cells emptied for another try. Callers learn the outcome from the payment object, since the
 * promise of `showBalancePaySheet` tells only that the sheet is gone.
 */
import { useState, useSyncExternalStore } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvDigitCells } from '@/uikit/form/digit-cells/mv-digit-cells';
import { FocusNode } from '@/uikit/form/input/focus-node';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { BalancePayment } from './balance-payment';
import styles from './mv-balance-pay-sheet.module.css';

const LENGTH = 6;

/** Ends when the sheet has closed, which says nothing of the payment. */
export function showBalancePaySheet(screen: ScreenContext, payment: BalancePayment): Promise<unknown> {
  return MvBottomSheet.show(screen, <MvBalancePaySheet payment={payment} />, {
    title: title(),
    showHeader: false,
  });
}

/**
 * A function, so that the language is picked at each call and not once when the module loads.
 */
const title = () => pick('输入支付密码', 'Enter payment password');

/** Asks for the six digits that let the balance pay, and pays as soon as they are there. */
export function MvBalancePaySheet({ payment }: { payment: BalancePayment }) {
  const screen = useScreen();
  // The initializer makes one node for the life of the sheet; a new one at each render would lose
  // the focus and its listeners.
  const [focus] = useState(() => new FocusNode());
  const [password, setPassword] = useState('');
  const hasKeyboard = useSyncExternalStore(focus.listen, () => focus.hasFocus);
  const { amount, balance } = payment.context;

  const [isSubmitting, submit] = useOneAtATime(async (typed: string) => {
    // Null means paid. A thrown error becomes words here, so both kinds of refusal take the same
    // path below.
    const refusal = await payment.pay(typed).catch(refusalOf);
    // The sheet may have been closed during the payment; then there is nothing left to close or to
    // show a toast on.
    if (!screen.isShown) return;
    if (refusal === null) {
      MvToast.show(screen, pick('支付成功', 'Payment successful'), { type: 'success' });
      screen.close(true);
      return;
    }
    const unsaid = pick('支付失败，请重试', 'Payment failed. Please try again.');
    // With `||` an empty refusal also gets the general words, which `??` would let through as a
    // blank toast.
    MvToast.show(screen, refusal || unsaid, { type: 'error' });
    setPassword('');
  });
  const change = (typed: string) => {
    setPassword(typed);
    // The digits are passed along because `password` still holds the value of the last render: at
    // the sixth digit it has five.
    if (typed.length === LENGTH) void submit(typed);
  };

  return (
    <MvTapSurface
      role="presentation"
      tabIndex={-1}
      className={`${styles.sheet} ${hasKeyboard ? styles.withKeyboard : ''}`}
      onTap={() => focus.requestFocus()}
    >
      <div className={styles.handle} />
      <h2 className={styles.title}>{title()}</h2>
      <div className={styles.divider} />
      <div className={styles.amount}>¥{amount.toFixed(2)}</div>
      <div className={styles.balance}>
        {pick('余额 ¥', 'Balance ¥')}
        {balance.toFixed(2)}
      </div>
      <div className={styles.password}>
        <MvDigitCells
          length={LENGTH}
          label={title()}
          look="grid"
          isSecret
          autoFocus
          busy={isSubmitting}
          value={password}
          onChanged={change}
          focusNode={focus}
        />
      </div>
      <MvTapSurface className={styles.forgot} onTap={() => screen.close(false)}>
        {pick('忘记密码', 'Forgot password')}
      </MvTapSurface>
    </MvTapSurface>
  );
}

/**
 * Errors that carry words for the user give those and aren't logged; anything else is logged and
 * replaced by a general sentence.
 */
function refusalOf(error: unknown): string {
  const words = userWordsOf(error);
  if (words !== null) return words;
  Log.e('[MvBalancePaySheet] payment failed', error);
  return pick('支付失败，请稍后重试', 'Payment failed. Please try again later.');
}
