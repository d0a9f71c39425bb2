/*
 * Checks that two payment flows started at once end in a single sheet. Both wait for the same slow
 * answer, and the one that comes second finds its screen covered and gives up.
 */
import { expect, it } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import { FanClubHomeDto } from '@/core/network/api/fan-club/fan-club-dto';
import { override } from '@/core/state/container';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { fanClubRepositoryProvider } from '@/shared/fan-club/fan-club-repository';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { showMineFanClubMembershipFlow } from './fan-club-actions';

const clock = testClock();

it('one club at a time is paid for, though two were tapped before either had answered', async () => {
  const getHome = async () => {
    await sleep(100);
    // One tier is needed: with an empty list the flow reports a failure and opens no sheet.
    return FanClubHomeDto.fromJson({ tierList: [{ id: 1 }] });
  };
  const { stack, screen } = openTestStack('/mine/fan-clubs', [
    override(currentUserIdProvider, () => 'anna'),
    override(fanClubRepositoryProvider, () => ({ getHome }) as never),
  ]);
  // Not awaited, so that the second flow starts before the first has its answer.
  for (const club of ['7', '8']) void showMineFanClubMembershipFlow(screen, club, 'renew');
  // Longer than the 100 ms that getHome takes, so both flows have gone on by then.
  await clock.pass(200);
  expect(stack.view.entries.filter(({ kind }) => kind === 'overlay')).toHaveLength(1);
});
