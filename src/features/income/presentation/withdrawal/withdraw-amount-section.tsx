/*
 * Draws the amount field of a withdrawal and keeps what is written within the limits. The text
 * lives in the caller's controller: input passes through a cap, while the least amount is judged
 * when the field loses focus. A fault handed in by the caller takes precedence over the message
 * found here.
 */
import { useEffect, useState } from 'react';
import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { TextLink } from '@/shared/agreements/text-link';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { FocusNode } from '@/uikit/form/input/focus-node';
import type { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import {
  amountIn,
  isLess,
  isNoAmount,
  tooLittle,
  type WithdrawLimits,
  withdrawable,
  yuanOf,
} from '../../domain/withdraw-amount';
import { IncomeAmountField } from '../income-amount-field';
import styles from './withdraw-section.module.css';

export interface WithdrawAmountSectionProps {
  readonly controller: TextEditingController;
  readonly limits: WithdrawLimits;
  readonly fault: string | null;
}

const yuan = AmountFormatter.payAmountYuan;

/** How much is to be taken out. No more can be written than there is. */
export function WithdrawAmountSection({ controller, limits, fault }: WithdrawAmountSectionProps) {
  const screen = useScreen();
  const { least, available } = limits;
  const most = withdrawable(limits);
  // The initializer runs once, so the same node serves the field and the listener through all
  // renders.
  const [focusNode] = useState(() => new FocusNode());
  /** Nobody is told of the least amount while they are still writing. */
  const [hasLeftTooLittle, setLeftTooLittle] = useState(false);
  // Follows the text as it changes. An empty amount is not too little, so an untouched field
  // raises no complaint.
  const isTooLittle = useTextEditing(
    controller,
    ({ text }) => !isNoAmount(text) && isLess(yuanOf(text), least),
  );

  // Reads the controller at the moment focus is lost, not the text of the last render. What listen
  // returns serves as the cleanup, so a changed limit replaces the listener.
  useEffect(
    () =>
      focusNode.listen(() => {
        if (focusNode.hasFocus) return;
        const { text } = controller;
        const isFault = !isNoAmount(text) && isLess(yuanOf(text), least);
        setLeftTooLittle(isFault);
        if (isFault && screen.isOnTop) MvToast.show(screen, tooLittle(least));
      }),
    [focusNode, controller, least, screen],
  );

  // Cuts an excessive amount down to the cap instead of rejecting the input: with 50 yuan to be
  // had, writing 80 leaves 50.
  const accept = (text: string) => {
    const amount = amountIn(text);
    return isLess(most, yuanOf(amount)) ? yuan(most) : amount;
  };
  // Both flags are needed: one remembers that the field was left with too little, the other drops
  // the message as soon as the text suffices.
  const shown = fault ?? (hasLeftTooLittle && isTooLittle ? tooLittle(least) : null);
  return (
    <IncomeAmountField
      label={pick(`提现金额（最低${yuan(least)}元）`, `Withdraw amount (min ${yuan(least)} CNY)`)}
      controller={controller}
      focusNode={focusNode}
      keyboardType="decimal"
      accept={accept}
      onChanged={() => !isTooLittle && setLeftTooLittle(false)}
    >
      <p className={styles.hint}>
        {pick(`当前可提现${yuan(available)}元，`, `Withdrawable ${yuan(available)} CNY, `)}
        <TextLink
          onTap={() => {
            // Fills in the same cap that the input is held to, not the available amount shown in
            // the hint.
            controller.text = yuan(most);
          }}
        >
          {pick('全部提现', 'Withdraw all')}
        </TextLink>
      </p>
      <p className={styles.hint}>{feeNote()}</p>
      {shown && <p className={styles.fault}>{shown}</p>}
    </IncomeAmountField>
  );
}

/**
 * A function, so that the language is picked at each call and not once when the module loads.
 */
export const feeNote = () =>
  pick(
    '本次提现可能产生服务费，实际扣款金额以银行/通道反馈结果为准',
    'A service fee may apply to this withdrawal. The actual deducted amount is subject to bank/payment channel confirmation.',
  );
