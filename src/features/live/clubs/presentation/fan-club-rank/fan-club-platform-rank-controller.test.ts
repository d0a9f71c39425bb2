/*
 * Drives the controller of the platform rank against a service whose answers the test releases by
 * hand. Each request waits in a queue with its period, and `answer` takes the oldest, checks its
 * period and settles it, so the tests also fix the order of requests. The first request is the
 * controller's own load of the day, which starts as soon as `open` takes the handle.
 */
import { expect, test } from 'vitest';
import { type Deferred, deferred } from '@/core/async/deferred';
import { sleep } from '@/core/async/sleep';
import { type FanClubApi, fanClubApiProvider } from '@/core/network/api/fan-club/fan-club-api';
import { FanClubClubRankItemDto } from '@/core/network/api/fan-club/fan-club-dto';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Container, override } from '@/core/state/container';
import { fanClubPlatformRankControllerProvider } from './fan-club-platform-rank-controller';

/**
 * The `periodType` that goes out for 'daily' and for 'monthly'.
 */
const [DAY, MONTH] = [1, 3];

/** A service that answers when it is told to: with one club, or with a failure. */
function open() {
  // Requests not answered yet, oldest first.
  const asked: { periodType: number; answer: Deferred<readonly FanClubClubRankItemDto[]> }[] = [];
  const getPlatformClubRank: FanClubApi['getPlatformClubRank'] = ({ periodType }) => {
    const answer = deferred<readonly FanClubClubRankItemDto[]>();
    asked.push({ periodType, answer });
    return answer.promise;
  };
  const container = new Container({
    overrides: [override(fanClubApiProvider, () => ({ getPlatformClubRank }) as FanClubApi)],
  });
  const rank = container.handle(fanClubPlatformRankControllerProvider);
  return {
    rank,
    // The first pause lets a pending request go out, the second lets its answer reach the state. A
    // null name makes the request fail.
    answer: async (periodType: number, clubName: string | null) => {
      await sleep(0);
      const question = asked.shift();
      expect(question?.periodType).toBe(periodType);
      if (clubName) question?.answer.resolve([FanClubClubRankItemDto.fromJson({ rank: 1, clubName })]);
      else question?.answer.reject(new Error('no answer'));
      await sleep(0);
    },
    networkIsBack: () => container.handle(networkReachabilityRecoveryProvider).notifyTrustedRecovery(1),
    isQuiet: () => asked.length === 0,
    // The names are undefined while a period has never been answered, and empty once its first
    // request has failed.
    shown: () => {
      const { selectedPeriod, rankItemsByPeriod } = rank.state.data ?? {};
      const clubs = selectedPeriod && rankItemsByPeriod?.[selectedPeriod];
      return [selectedPeriod, clubs?.map(({ displayClubName }) => displayClubName)];
    },
  };
}

test('opens on the period that is asked for, and asks anew when it is opened again', async () => {
  const { rank, answer, shown, isQuiet } = open();
  void rank.enterPlatformRankPage('monthly');
  await answer(DAY, 'of the day');
  // The page has turned to the month before its clubs are there.
  expect(shown()).toEqual(['monthly', undefined]);
  await answer(MONTH, 'of the month');
  expect(shown()).toEqual(['monthly', ['of the month']]);
  expect(isQuiet()).toBe(true);

  // A second entry asks again even though the month is selected already.
  void rank.enterPlatformRankPage(undefined);
  expect(shown()).toEqual(['monthly', ['of the month']]);
  await answer(MONTH, 'newer');
  expect(shown()).toEqual(['monthly', ['newer']]);
});

test('an answer for the other period turns no page, and a failure takes nothing away', async () => {
  const { rank, answer, shown } = open();
  await answer(DAY, 'of the day');
  void rank.selectPeriod('monthly');
  void rank.selectPeriod('daily');
  // The month's failure leaves an empty list under 'monthly', which the last check finds.
  await answer(MONTH, null);
  expect(shown()).toEqual(['daily', ['of the day']]);
  await answer(DAY, null);
  expect(shown()).toEqual(['daily', ['of the day']]);
  void rank.selectPeriod('monthly');
  expect(shown()).toEqual(['monthly', []]);
});

test('clubs that were missed without a connection are there with the next one', async () => {
  const { answer, shown, networkIsBack, isQuiet } = open();
  await answer(DAY, null);
  expect(shown()).toEqual(['daily', []]);
  networkIsBack();
  await answer(DAY, 'of the day');
  expect(shown()).toEqual(['daily', ['of the day']]);
  // The list has a club now, so this recovery asks for nothing.
  networkIsBack();
  await sleep(0);
  expect(isQuiet()).toBe(true);
});
