/*
 * Turns a typed amount of yuan into an estimate first and a conversion request second. The text
 * lives in one controller: cashAmount follows it at once, estimated follows after a rest, and the
 * preview is watched for estimated. Confirming waits until both amounts agree and the preview has
 * loaded, so the diamonds sent are the ones previewed for the amount in the field. The request
 * itself goes through sendIncomeRequest, one at a time.
 */
import { useEffect, useState } from 'react';
import { clock } from '@/core/async/clock';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { TextLink } from '@/shared/agreements/text-link';
import { incomeAccount, ownBalanceProvider } from '@/shared/asset/own-balance';
import { MainActButton } from '@/shared/scaffold/main-act-button';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvLocalImage } from '@/uikit/common/image/mv-local-image';
import { FocusNode } from '@/uikit/form/input/focus-node';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { incomeRepositoryProvider } from '../../data/income-repository';
import { exchangePreviewProvider } from '../../data/income-state';
import { IncomeAmountField } from '../income-amount-field';
import { sendIncomeRequest } from '../send-income-request';
import { useEndWithAccount } from '../use-end-with-account';
import styles from './conversion-sheet.module.css';

/** Nobody asks for an estimate at every digit. */
const REST_MS = 300;
const income = incomeAccount('INCOME');

/** Makes diamonds of whole yuan of an anchor's income, at what the service says that they are worth. */
export function MineAnchorConvertSheet() {
  const screen = useScreen();
  useEndWithAccount();
  const userId = useWatch(currentUserIdProvider);
  // An unknown balance counts as 0. No amount is then valid, since it would have to be at least 1
  // and at most 0.
  const available = useWatch(ownBalanceProvider(income))?.snapshot?.availableAmount ?? 0;
  // The state initialiser runs once, so controller and focus node stay the same objects through
  // every render and the typed text survives.
  const [field] = useState(() => ({ controller: new TextEditingController(), focusNode: new FocusNode() }));
  const cashAmount = useTextEditing(field.controller, ({ text }) => Number(text) || 0);
  const [estimated, setEstimated] = useState(0);
  // What clock.after returns becomes the effect's cleanup, which has to end the old wait before
  // the next begins. Typing 1, 12, 120 quickly then asks for 120 alone.
  useEffect(() => clock.after(REST_MS, () => setEstimated(cashAmount)), [cashAmount]);

  const preview = useWatch(exchangePreviewProvider({ userId, cashAmount: estimated }));
  const [lastEstimate, setLastEstimate] = useState(0);
  // A preview that is loading or failed counts as 0 diamonds, which keeps the button disabled.
  const diamonds = preview.status === 'data' ? (preview.data ?? 0) : 0;
  // State is set while rendering here, so the comparison is essential: without it each render
  // would cause another.
  if (diamonds > 0 && diamonds !== lastEstimate) setLastEstimate(diamonds);
  const isEstimating = estimated !== cashAmount || preview.status === 'loading';
  // Only whole yuan can go: with 12.80 available, 1 to 12 are valid and 13 is not.
  const isValid = cashAmount >= 1 && cashAmount <= Math.floor(available);

  const [isSubmitting, submit] = useOneAtATime(async () => {
    if (userId === null) return;
    // Amount and diamonds both come from the render whose button was pressed, so they belong
    // together.
    const conversion = { from: 'INCOME', userId, cashAmount, diamondAmount: diamonds } as const;
    await sendIncomeRequest(screen, {
      from: 'INCOME',
      send: () => screen.container.read(incomeRepositoryProvider).convert(conversion),
      done: pick('充值钻石成功', 'Diamonds recharged'),
      failed: pick('兑换失败，请稍后重试', 'Conversion failed. Please try again later.'),
    });
  });

  const balance = AmountFormatter.payAmountYuan(available);
  return (
    <div className={styles.sheet}>
      <IncomeAmountField
        {...field}
        label={pick('兑换金额（元）', 'Convert amount (CNY)')}
        accept={(text) => text.slice(0, 9)}
        isLocked={isSubmitting}
      >
        <p className={styles.hint}>
          {pick(`当前余额${balance}元，`, `Balance ${balance} CNY, `)}
          <TextLink
            onTap={() => {
              // Writing to the controller changes cashAmount just as typing does, so the estimate
              // is asked for anew after the same rest.
              field.controller.text = String(Math.floor(available));
            }}
          >
            {pick('全部兑换', 'Convert all')}
          </TextLink>
        </p>
      </IncomeAmountField>
      <div className={styles.estimate}>
        {pick('预计获得钻石', 'Estimated diamonds')}
        <strong>
          <MvLocalImage image={AppLocalImageEnum.diamond} width={18} height={18} />
          {isEstimating && cashAmount >= 1 ? '—' : lastEstimate}
        </strong>
      </div>
      <MainActButton
        label={pick('确认兑换', 'Confirm')}
        loading={isSubmitting}
        disabled={!isValid || isEstimating || diamonds < 1}
        onPressed={() => void submit()}
      />
    </div>
  );
}
