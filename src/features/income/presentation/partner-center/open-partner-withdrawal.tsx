/*
 * Walks through the conditions for a partner's withdrawal in order and stops at the first one
 * unmet. Identity comes first, then partner standing, then a settlement account, and last the
 * amount against the minimum. Qualification and balance are both read afresh, and after each wait
 * the screen must still be on top before anything is shown on it.
 */
import { afterFrame } from '@/core/async/after-frame';
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { MineCertificationCenterRoute } from '@/shared/routes/certification-routes';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { partnerInfoProvider, withdrawQualificationProvider } from '../../data/income-state';
import { leastWithdrawal } from '../../domain/withdraw-qualification';
import { ensureMeetsMinimum } from '../withdrawal/open-withdrawal';
import { PartnerWithdrawSheet } from './partner-withdraw-sheet';

/** Lets a partner take out everything that may be taken out, or leads to what is missing for it. */
export async function openPartnerWithdrawal(screen: ScreenContext): Promise<void> {
  const { container } = screen;
  const qualification = await container.refresh(withdrawQualificationProvider);
  if (!screen.isOnTop) return;
  if (qualification.realNameVerified !== true)
    return openPapers(screen, pick('请先完成实名认证', 'Please complete real-name verification first'));
  // Shows nothing itself; the partner's info is marked stale so that its watchers get the current
  // state.
  if (qualification.partnerVerified !== true) return container.invalidate(partnerInfoProvider);
  if (qualification.hasDefaultSettlementAccount !== true)
    return openPapers(screen, pick('请先设置结算账户', 'Please set up a settlement account first'));

  const info = await container.refresh(partnerInfoProvider);
  // Missing info or a negative sum counts as 0 before the minimum is checked.
  const available = Math.max(0, info?.pendingAmount ?? 0);
  const least = leastWithdrawal(qualification);
  if (!screen.isOnTop || !ensureMeetsMinimum(screen, least, available)) return;
  await MvBottomSheet.show(
    screen,
    <PartnerWithdrawSheet accounts={qualification.settlementAccounts} available={available} least={least} />,
    { title: pick('提现申请', 'Withdrawal Application') },
  );
  // Runs once the sheet has closed, whether or not a withdrawal was sent.
  container.invalidate(partnerInfoProvider);
}

/** Says over the page with the papers why it has opened. */
function openPapers(screen: ScreenContext, why: string): void {
  void screen.push(MineCertificationCenterRoute.to({}));
  const { navigator } = screen;
  // The navigator's screen is looked up inside the callback, a frame after the push, so that the
  // toast lands on the page just opened and not on the one beneath.
  afterFrame(() => MvToast.show(navigator.screen, why));
}
