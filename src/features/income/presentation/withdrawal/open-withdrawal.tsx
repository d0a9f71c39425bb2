/*
 * Guards the way from a button to a withdrawal page. The hook runs one attempt at a time, and the
 * attempt reads the qualification afresh, then the balance, then compares it with the least amount
 * before a page opens. Whoever fails a step gets a toast, and without a usable qualification also
 * the page for setting up an account. The readings take time, so the screen is asked whether it is
 * still on top before anything is shown or pushed.
 */
import { sleep } from '@/core/async/sleep';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';
import { actCall, ServiceCalls } from '@/core/network/service-calls';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { incomeAccount, refreshOwnBalance } from '@/shared/asset/own-balance';
import { SettlementAuthRoute } from '@/shared/routes/certification-routes';
import { MineAnchorWithdrawRoute } from '@/shared/routes/income-routes';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { withdrawQualificationProvider } from '../../data/income-state';
import { canWithdraw, leastWithdrawal } from '../../domain/withdraw-qualification';
import { IncomeWithdrawPage } from './mine-anchor-withdraw-page';

/** An impatient finger starts nothing twice. */
const TAP_INTERVAL_MS = 800;

/** The button that leads to a withdrawal: busy until the user is back. */
export function useWithdrawButton(withdraw: (screen: ScreenContext) => Promise<void>) {
  const screen = useScreen();
  // Both promises must settle, so an attempt that ends after 50 ms still keeps the button busy for
  // 800 ms, while a longer one keeps it busy until its own end.
  return useOneAtATime(() => Promise.all([withdraw(screen), sleep(TAP_INTERVAL_MS)]));
}

/** Leads to the withdrawal of an anchor's or a chief's income, or to what is missing for it. */
export async function openWithdrawal(screen: ScreenContext, from: 'INCOME' | 'FAMILY_INCOME'): Promise<void> {
  const { container } = screen;
  const qualification = await container.refresh(withdrawQualificationProvider);
  if (!screen.isOnTop) return;
  if (!canWithdraw(qualification, from)) {
    MvToast.show(screen, pick('请设置结算账户', 'Please set up a settlement account'));
    void screen.push(SettlementAuthRoute.to({}));
    return;
  }
  const account = incomeAccount(from);
  const reading = actCall('查询余额', 'load your balance');
  const balance = await new ServiceCalls(container).make(reading, () =>
    refreshOwnBalance(container, account),
  );
  const least = leastWithdrawal(qualification);
  // The screen is asked first, because the check of the minimum shows a toast itself. A balance
  // that did not come counts as 0.
  if (!screen.isOnTop || !ensureMeetsMinimum(screen, least, balance?.availableAmount ?? 0)) return;
  // Waits for the opened page, so that the balance below is read again only after the user has
  // returned from it.
  await (from === 'INCOME'
    ? screen.push(MineAnchorWithdrawRoute.to({}))
    : screen.navigator.pushPage(() => <IncomeWithdrawPage from={from} />));
  await refreshOwnBalance(container, account);
}

/** Whether there is enough for the smallest withdrawal; says so when there isn't. */
export function ensureMeetsMinimum(screen: ScreenContext, least: number, available: number): boolean {
  // A negative balance counts as zero: with a least amount of 0, even -5 passes.
  if (least <= Math.max(0, available)) return true;
  const amount = AmountFormatter.payAmountYuan(least);
  const message = pick(
    `可提现金额不小于最小${amount}元`,
    `Withdrawable amount must be at least ${amount} CNY`,
  );
  MvToast.show(screen, message, { type: 'error' });
  return false;
}
