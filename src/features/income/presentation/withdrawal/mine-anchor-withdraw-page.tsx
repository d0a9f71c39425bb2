/*
 * Lets an anchor or a clan's chief request a withdrawal of income. The page first needs two
 * things: the qualification, which names the settlement accounts and limits, and the balance.
 * Until both are there it shows a spinner, an error with a retry, or the way to set up an account.
 * The form then checks the amount against limits from both sources, asks for an invoice, and sends
 * the request through sendIncomeRequest, which closes the screen on success and keeps it open with
 * a message on failure.
 */
import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { forOneUser } from '@/shared/account/for-one-user';
import { showAnchorWithdrawAgreementDialog } from '@/shared/agreements/agreement-dialogs';
import { agreementDocuments } from '@/shared/agreements/agreement-document';
import { DocumentAgreementRow } from '@/shared/agreements/document-agreement-row';
import type { MvUploadedFile } from '@/shared/files/mv-file-picker';
import { SettlementAuthRoute } from '@/shared/routes/certification-routes';
import { MainActBar } from '@/shared/scaffold/main-act-bar';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvAppScaffoldAction } from '@/shared/scaffold/mv-app-scaffold-action';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { incomeRepositoryProvider } from '../../data/income-repository';
import { withdrawQualificationProvider } from '../../data/income-state';
import { amountFault, type WithdrawLimits, yuanOf } from '../../domain/withdraw-amount';
import {
  canWithdraw,
  leastWithdrawal,
  type MineWithdrawQualification,
  settlementAccountIn,
} from '../../domain/withdraw-qualification';
import { sendIncomeRequest } from '../send-income-request';
import { useIncomeBalance } from '../use-income-balance';
import styles from './mine-anchor-withdraw-page.module.css';
import { showWithdrawInstructions } from './show-withdraw-instructions';
import { WithdrawAmountSection } from './withdraw-amount-section';
import { WithdrawInvoiceSection } from './withdraw-invoice-section';
import { WithdrawSettlementAccountField } from './withdraw-settlement-account-field';

export interface IncomeWithdrawPageProps {
  readonly from: 'INCOME' | 'FAMILY_INCOME';
}

export const MineAnchorWithdrawPage = () => <IncomeWithdrawPage from="INCOME" />;

/** Takes an anchor's income, or that of a clan's chief, to a bank. */
export function IncomeWithdrawPage({ from }: IncomeWithdrawPageProps) {
  const screen = useScreen();
  const container = useContainer();
  const { status, data: qualification } = useWatch(withdrawQualificationProvider);
  const [balance, readBalance] = useIncomeBalance(from);

  // The same view serves both failures, while the caller decides what is read again.
  const failure = (retry: () => void) => (
    <MvStateView
      state="error"
      message={pick('操作失败，请稍后重试', 'Operation failed, please try again later')}
      onAction={retry}
    />
  );
  // The order of the checks matters: whether the user can withdraw is known only from the
  // qualification, and the balance counts only after that.
  const body = () => {
    // Data that is there is used whatever the status says; the status only tells an error from
    // waiting when there is none. The retry reads the balance as well, so that both sources are
    // fresh.
    if (!qualification)
      return status === 'error'
        ? failure(() => {
            container.invalidate(withdrawQualificationProvider);
            void readBalance();
          })
        : loading;
    if (!canWithdraw(qualification, from)) return <NoAccount />;
    // Whether a refresh is running isn't asked here. As long as there is a snapshot the form stays
    // mounted and keeps what was typed and chosen.
    if (balance?.snapshot)
      return (
        <Withdrawal from={from} qualification={qualification} available={balance.snapshot.availableAmount} />
      );
    // Without a snapshot, a balance that isn't refreshing has come to an end without a result, so
    // a retry is offered. Here only the balance is read again, since the qualification is already
    // known.
    return balance && !balance.isRefreshing ? failure(() => void readBalance()) : loading;
  };
  return (
    <MvAppScaffold
      title={pick('申请提现', 'Withdraw request')}
      actions={
        <MvAppScaffoldAction
          aria-label={pick('提现说明', 'Withdrawal instructions')}
          onTap={() => showWithdrawInstructions(screen)}
        >
          <MvSvg icon={AppSvgIcon.hintHelp} size={20} color="#666666" />
        </MvAppScaffoldAction>
      }
      body={body()}
    />
  );
}

const loading = (
  <div className={styles.loading}>
    <MvLoadingIndicator />
  </div>
);

/** Nobody has told yet where the money is to go. */
function NoAccount() {
  const screen = useScreen();
  const container = useContainer();
  // The qualification is invalidated only after the awaited push settles, so that an account set
  // up there is picked up. The page watches that provider and then moves on to the form by itself.
  const setUp = async () => {
    await screen.push(SettlementAuthRoute.to({}));
    container.invalidate(withdrawQualificationProvider);
  };
  return (
    <EmptyView
      message={pick('请设置结算账户', 'Please set up a settlement account')}
      actionLabel={pick('收款认证', 'Payment verification')}
      onAction={() => void setUp()}
    />
  );
}

interface WithdrawalProps extends IncomeWithdrawPageProps {
  readonly qualification: MineWithdrawQualification;
  /** In yuan. */
  readonly available: number;
}

/**
 * Mounted only once the qualification and a balance snapshot exist, so the form needs no loading
 * state of its own.
 */
const Withdrawal = forOneUser(function WithdrawalForm({ from, qualification, available }: WithdrawalProps) {
  const screen = useScreen();
  // Null means that the user has not chosen yet; settlementAccountIn then decides what counts as
  // selected.
  const [chosenId, chooseAccount] = useState<string | null>(null);
  // Passed as a function, so that one controller is made on the first render and kept, not a new
  // one each time.
  const [amount] = useState(() => new TextEditingController());
  const text = useTextEditing(amount, (edited) => edited.text);
  const [invoice, setInvoice] = useState<MvUploadedFile | null>(null);
  const [hasAgreed, setAgreed] = useState(false);
  // Faults are worked out on every render but shown in the fields only after a first try, so an
  // untouched form isn't covered in errors.
  const [hasTried, setTried] = useState(false);

  const { settlementAccounts, maxWithdrawAmount: most } = qualification;
  const account = settlementAccountIn(settlementAccounts, chosenId);
  // Built anew on each render, so a refreshed balance changes the check of an amount already
  // typed.
  const limits: WithdrawLimits = { least: leastWithdrawal(qualification), most, available };
  const wrongAmount = amountFault(text, limits);
  const wrongInvoice = invoice ? null : pick('请您上传发票证明', 'Please upload invoice proof');
  /** The chief of a clan agrees to nothing here. */
  const isAnchor = from === 'INCOME';

  // The steps run in a fixed order: agreement, check of the input, then sending. While they run,
  // isSubmitting makes the form inert and the button show its loading state.
  const [isSubmitting, submit] = useOneAtATime(async () => {
    if (isAnchor && !hasAgreed) {
      // The dialog can be refused, or the screen can be gone by the time it is answered. Either
      // way nothing is sent, and hasTried stays as it was.
      if (!(await showAnchorWithdrawAgreementDialog(screen)) || !screen.isShown) return;
      setAgreed(true);
    }
    setTried(true);
    // One toast at a time, the amount first. With a wrong amount and no invoice the toast speaks
    // of the amount, while both fields show their own fault because of setTried.
    const fault = wrongAmount ?? wrongInvoice;
    if (fault) return MvToast.show(screen, fault);
    // A null wrongInvoice already implies an invoice, but the compiler can't follow that. This
    // check narrows both values for the object below.
    if (!account?.authId || !invoice) return;
    // The text is turned into a number only here, after amountFault has found nothing wrong with
    // it.
    const withdrawal = {
      from,
      settlementAuthId: account.authId,
      amount: yuanOf(text),
      invoiceUrls: [invoice.filePath],
    };
    await sendIncomeRequest(screen, {
      from,
      // The repository is read inside the function, so an error from reading it also lands in the
      // catch of sendIncomeRequest and becomes a message.
      send: () => screen.container.read(incomeRepositoryProvider).submitWithdraw(withdrawal),
      done: pick('提现申请提交成功', 'Withdrawal request submitted successfully'),
      failed: pick('提现申请提交失败，请重试', 'Withdrawal request failed, please try again'),
    });
  });

  // The action bar stands outside the scroll view, so it isn't part of what becomes inert while
  // submitting.
  return (
    <div className={styles.page}>
      <MvScrollView className={styles.form} inert={isSubmitting}>
        <section className={`${styles.card} ${styles.account}`}>
          <h2 className={styles.heading}>{pick('提款账户', 'Withdrawal account')}</h2>
          <WithdrawSettlementAccountField
            accounts={settlementAccounts}
            selected={account}
            onChanged={chooseAccount}
          />
        </section>
        <section className={styles.card}>
          <WithdrawAmountSection controller={amount} limits={limits} fault={hasTried ? wrongAmount : null} />
        </section>
        <section className={styles.card}>
          <WithdrawInvoiceSection
            invoice={invoice}
            onChanged={setInvoice}
            fault={hasTried ? wrongInvoice : null}
          />
        </section>
      </MvScrollView>
      <MainActBar
        label={pick('确认申请提现', 'Submit withdrawal')}
        loading={isSubmitting}
        onPressed={() => void submit()}
      >
        {isAnchor && (
          <DocumentAgreementRow
            documents={[agreementDocuments.anchorWithdraw, agreementDocuments.anchorSettlement]}
            value={hasAgreed}
            onChanged={setAgreed}
          />
        )}
      </MainActBar>
    </div>
  );
});
