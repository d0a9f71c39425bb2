/*
 * Submits a withdrawal of a partner's whole available amount to a chosen settlement account. There
 * is no field for a sum, so the choices are just the account and the agreement. Submitting checks
 * agreement, minimum and account in that order, then hands the request to sendIncomeRequest.
 * Amounts and accounts are passed in by the opener, which has read them just before.
 */
import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { showPartnerWithdrawAgreementDialog } from '@/shared/agreements/agreement-dialogs';
import {
  agreementDocuments,
  mentionOf,
  openPartnerWithdrawAgreementPage,
} from '@/shared/agreements/agreement-document';
import { TextLink } from '@/shared/agreements/text-link';
import { MainActButton } from '@/shared/scaffold/main-act-button';
import { MvSvgCheckbox } from '@/uikit/common/checkbox/mv-svg-checkbox';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { incomeRepositoryProvider } from '../../data/income-repository';
import { type MineSettlementAccount, settlementAccountIn } from '../../domain/withdraw-qualification';
import { sendIncomeRequest } from '../send-income-request';
import { useEndWithAccount } from '../use-end-with-account';
import { feeNote } from '../withdrawal/withdraw-amount-section';
import { WithdrawSettlementAccountField } from '../withdrawal/withdraw-settlement-account-field';
import styles from './partner-withdraw-sheet.module.css';

export interface PartnerWithdrawSheetProps {
  readonly accounts: readonly MineSettlementAccount[];
  /** In yuan, like the next. */
  readonly available: number;
  /**
   * The minimum is compared and shown without its decimals.
   */
  readonly least: number;
}

/** Everything that a partner may take out, at once. */
export function PartnerWithdrawSheet({ accounts, available, least }: PartnerWithdrawSheetProps) {
  const screen = useScreen();
  useEndWithAccount();
  // Only the id is kept, and null means that nobody has picked yet. The account itself is looked
  // up at each render, so it can't differ from the list.
  const [chosenId, chooseAccount] = useState<string | null>(null);
  const [hasAgreed, setAgreed] = useState(false);
  const account = settlementAccountIn(accounts, chosenId);

  const [isSubmitting, submit] = useOneAtATime(async () => {
    if (!hasAgreed) {
      // Pressing the button without the tick asks for agreement instead of being blocked. The
      // sheet may have gone while the dialog was open, so isShown is checked after the wait.
      if (!(await showPartnerWithdrawAgreementDialog(screen)) || !screen.isShown) return;
      // Ticks the box for later tries: after a failed request the dialog doesn't come up again.
      // The current run simply carries on.
      setAgreed(true);
    }
    // With nothing to take out, the service says so.
    const whole = Math.trunc(least);
    // With a minimum of 100, an amount of 99.99 is refused here, while 100 and also 0 go on to the
    // service.
    if (available !== 0 && available < whole)
      return MvToast.show(screen, pick(`提现金额不能低于${whole}元`, `Minimum withdrawal: ${whole} CNY`));
    // The request names the account by its authId, so nothing can be sent without one.
    if (!account?.authId) return;
    const from = 'PARTNER_WALLET';
    // The amount is the very number shown in the sheet, not a rounded one.
    const withdrawal = {
      from,
      settlementAuthId: account.authId,
      amount: available,
      invoiceUrls: [],
    } as const;
    await sendIncomeRequest(screen, {
      from,
      send: () => screen.container.read(incomeRepositoryProvider).submitWithdraw(withdrawal),
      done: pick('申请提现成功', 'Withdrawal request submitted'),
      failed: pick('提现失败，请重试', 'Withdrawal failed, please retry'),
    });
  });

  // Kept apart because the second half is a link in the visible sentence; joined, they are the
  // checkbox's spoken label.
  const lead = pick('我已阅读并同意', 'I have read and agree to ');
  const rules = mentionOf(agreementDocuments.partnerWithdraw);
  return (
    <div className={styles.sheet}>
      <div>
        <div className={styles.caption}>{pick('提款账户', 'Withdrawal Account')}</div>
        <div className={styles.account} inert={isSubmitting}>
          <WithdrawSettlementAccountField accounts={accounts} selected={account} onChanged={chooseAccount} />
        </div>
      </div>
      <div>
        <div className={styles.caption}>{pick('提现金额', 'Withdrawal Amount')}</div>
        <div className={styles.amount}>￥{AmountFormatter.payAmountYuan(available)}</div>
        <p className={styles.hint}>{feeNote()}</p>
      </div>
      <div className={styles.agreement}>
        <MvSvgCheckbox
          value={hasAgreed}
          onChanged={setAgreed}
          size={14}
          padding={15}
          checkedIcon={AppSvgIcon.partnerAgreedTrue}
          semanticLabel={lead + rules}
        />
        <p>
          {lead}
          <TextLink onTap={() => openPartnerWithdrawAgreementPage(screen)} style={{ color: '#c25e00' }}>
            {rules}
          </TextLink>
          {pick(
            '，了解提现审核时间、到账周期及相关费用扣除标准',
            ', including review time, payout cycle, and fee deduction standards',
          )}
        </p>
      </div>
      <MainActButton
        label={pick('确认提现', 'Confirm Withdrawal')}
        loading={isSubmitting}
        onPressed={() => void submit()}
      />
    </div>
  );
}
