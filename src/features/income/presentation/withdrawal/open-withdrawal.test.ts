/*
 * Checks for three kinds of user that a withdrawal opens over the screen that asked for it, and
 * that it does not open once another page covers that screen. The repository answers late on
 * purpose, which leaves time for the second case to push a page in between.
 */
import { expect, it } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import { override } from '@/core/state/container';
import type { ScreenContext } from '@/router/screen-context';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { MineAnchorCenterRoute, MineAnchorWithdrawRecordsRoute } from '@/shared/routes/income-routes';
import { incomeRepositoryProvider } from '../../data/income-repository';
import { openPartnerWithdrawal } from '../partner-center/open-partner-withdrawal';
import { openWithdrawal } from './open-withdrawal';

const clock = testClock();

/**
 * Answers after 100 ms; the cast lets one helper stand for any return type.
 */
const late = <T>(answer: T) => sleep(100).then(() => answer as never);

const qualification = {
  anchorVerified: true,
  realNameVerified: true,
  partnerVerified: true,
  hasDefaultSettlementAccount: true,
  settlementAccountCount: 1,
  settlementAccounts: [{ authId: '1' }],
  minWithdrawAmount: 0,
};

type Open = (screen: ScreenContext) => Promise<unknown>;

it.each<[string, Open]>([
  ['an anchor', (screen) => openWithdrawal(screen, 'INCOME')],
  ['a clan’s chief', (screen) => openWithdrawal(screen, 'FAMILY_INCOME')],
  ['a partner', openPartnerWithdrawal],
])('the withdrawal of %s opens for who waits for it, and over nothing else', async (_, open) => {
  const repository = {
    getWithdrawQualification: () => late(qualification),
    getPartnerInfo: () => late({ pendingAmount: 200 }),
  };
  const { stack, screen } = openTestStack(MineAnchorCenterRoute.at(), [
    override(incomeRepositoryProvider, () => repository as never),
  ]);
  // Nothing else is opened here, so a screen that is no longer on top shows that the withdrawal
  // came up.
  void open(screen);
  await clock.pass(1000);
  expect(screen.isOnTop).toBe(false);
  stack.pop();
  await clock.pass(1000);

  // The records page is pushed before the answers arrive. If the withdrawal opened all the same,
  // one pop would not bring the first screen back to the top.
  void open(screen);
  void screen.push(MineAnchorWithdrawRecordsRoute.at());
  await clock.pass(1000);
  stack.pop();
  expect(screen.isOnTop).toBe(true);
});
