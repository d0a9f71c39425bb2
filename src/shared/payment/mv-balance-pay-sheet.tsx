import { useEffect, useState, useSyncExternalStore } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { SingleFlight } from '@/core/async/single-flight';
import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { EditableText } from '@/uikit/form/input/editable-text';
import { FocusNode } from '@/uikit/form/input/focus-node';
import { allowCharacters } from '@/uikit/form/input/input-formatters';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { BalancePayment } from './balance-payment';
import styles from './mv-balance-pay-sheet.module.css';

const LENGTH = 6;
const digitsOnly = [allowCharacters(/[0-9]/)];

/** Ends when the sheet has closed, which says nothing of the payment. */
export function showBalancePaySheet(screen: ScreenContext, payment: BalancePayment): Promise<unknown> {
  return MvBottomSheet.show(screen, <MvBalancePaySheet payment={payment} />, {
    title: title(),
    showHeader: false,
  });
}

const title = () => pick('输入支付密码', 'Enter payment password');

/** Asks for the six digits that let the balance pay, and pays as soon as they are there. */
export function MvBalancePaySheet({ payment }: { payment: BalancePayment }) {
  const screen = useScreen();
  const [controller] = useState(() => new TextEditingController());
  const [focus] = useState(() => new FocusNode());
  const [isSubmitting, setSubmitting] = useState(false);
  const [attempts] = useState(() => new SingleFlight());
  const length = useTextEditing(controller, ({ text }) => text.length);
  const hasKeyboard = useSyncExternalStore(focus.listen, () => focus.hasFocus);
  const { amount, balance } = payment.context;

  useEffect(() => afterFrame(() => focus.requestFocus()), [focus]);

  const submit = async (password: string) => {
    setSubmitting(true);
    focus.unfocus();
    const refusal = await payment.pay(password).catch(refusalOf);
    if (!screen.isShown) return;
    setSubmitting(false);
    if (refusal === null) {
      MvToast.show(screen, pick('支付成功', 'Payment successful'), { type: 'success' });
      screen.close(true);
      return;
    }
    const unsaid = pick('支付失败，请重试', 'Payment failed. Please try again.');
    MvToast.show(screen, refusal || unsaid, { type: 'error' });
    controller.text = '';
    afterFrame(() => focus.requestFocus());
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
      <div className={styles.grid}>
        {Array.from({ length: LENGTH }, (_, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a cell is its place.
          <div key={at} className={styles.cell}>
            {at < length && <div className={styles.dot} />}
            {at === length && !isSubmitting && <div className={styles.cursor} />}
          </div>
        ))}
        {/* The system's keyboard only comes for a field that is really there. */}
        {/* biome-ignore lint/a11y/noLabelWithoutControl: the field is in the component. */}
        <label className={styles.field}>
          {title()}
          <EditableText
            controller={controller}
            focusNode={focus}
            keyboardType="numeric"
            inputFormatters={digitsOnly}
            maxLength={LENGTH}
            onChanged={(text) => text.length === LENGTH && attempts.run('pay', () => submit(text))}
          />
        </label>
      </div>
      <MvTapSurface className={styles.forgot} onTap={() => screen.close(false)}>
        {pick('忘记密码', 'Forgot password')}
      </MvTapSurface>
    </MvTapSurface>
  );
}

function refusalOf(error: unknown): string {
  const words = userWordsOf(error);
  if (words !== null) return words;
  Log.e('[MvBalancePaySheet] payment failed', error);
  return pick('支付失败，请稍后重试', 'Payment failed. Please try again later.');
}
