/** What a member of the host's club is seen as and may do, however they have become one and however it ends. */
import { expect, test, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import type { Container } from '@/core/state/container';
import { fanClubHomeProvider } from '@/shared/fan-club/fan-club-home';
import { fanClubLiveRoomPanelProvider } from '@/shared/fan-club/fan-club-live-room-panel';
import { fanClubMembersControllerProvider } from '@/shared/fan-club/fan-club-members';
import { fanClubRepositoryProvider } from '@/shared/fan-club/fan-club-repository';
import { fanClubJoinActionControllerProvider } from '@/shared/fan-club/membership/fan-club-join-action';
import {
  type ImLiveRoomSystemNoticeEnvelope,
  systemNoticeBody,
} from '@/shared/im/live-room/im-live-room-message-envelope';
import { heardClubNewsProvider } from '../../../room/signals/heard-club-news';
import { clubMembershipProvider } from '../../../room/state/club-membership';
import { testUserProvider } from '../../../room/state/open-test-room';
import { ownStandingProvider } from '../../../room/state/own-standing';
import { ANCHOR, BEN, EVA, MadeUpClub, monthly, openPhoneInRoom } from './made-up-club';

/**
 * In milliseconds, like the arguments of clock.pass and the times of clock.now.
 */
const DAY = 86_400_000;

/**
 * All tests move time through this one clock, so a request is started first, then time is passed,
 * and only then is its result awaited.
 */
const clock = testClock();

/** In one text: the badge, whether members' gifts are open, and what the club's page says. */
function seen(container: Container): string {
  // The badge and the gifts are read from the room's own state, the count from the club's page, so
  // one text shows whether the two agree.
  const { clubTag } = container.read(ownStandingProvider);
  const home = container.read(fanClubHomeProvider(ANCHOR)).data;
  const badge = clubTag ? `${clubTag.clubName} ${clubTag.clubLevel}` : 'no badge';
  const gifts = container.read(clubMembershipProvider) ? 'gifts' : 'no gifts';
  // A count of 0 stays 0 here; only a page that has no data yet gives "unknown".
  return `${badge}, ${gifts}, ${home?.memberCount ?? 'unknown'}`;
}

const room = { roomId: ANCHOR, liveRecordId: 'r1' };

/**
 * Orders and lets five seconds go by, long enough for a lost answer to be dealt with too. The
 * defaults are a first join of the host's club for the monthly tier.
 */
async function order(
  container: Container,
  how: 'join' | 'renew' = 'join',
  anchorId = ANCHOR,
  tier = monthly,
) {
  // Not awaited here: the order needs time to pass before it can end, and that happens on the next
  // line.
  const done = container.handle(fanClubJoinActionControllerProvider)[how]({ anchorId, tier, room });
  await clock.pass(5000);
  return done;
}

/**
 * Each test gets a club and a phone of its own. The 100 ms let the first requests be answered, so
 * that a test starts from a loaded page.
 */
async function open() {
  const club = new MadeUpClub();
  const phone = await openPhoneInRoom(club);
  await clock.pass(100);
  return { club, ...phone };
}

test('comes with the join and goes with the club', async () => {
  const { club, container } = await open();
  expect(seen(container)).toBe('no badge, no gifts, 0');
  expect(await order(container)).toBe('success');
  expect(seen(container)).toBe('星星糖 2, gifts, 1');

  // This quit goes straight to the repository and not through the join action, so the page is read
  // again afterwards before the badge is looked at.
  await Promise.all([
    container.handle(fanClubRepositoryProvider).quitFanClub({ anchorId: ANCHOR }),
    clock.pass(100),
  ]);
  void container.handle(fanClubHomeProvider(ANCHOR)).refreshSilently();
  await clock.pass(5000);
  expect(seen(container)).toBe('no badge, no gifts, 0');
  // The wallet starts at 1000 and a month costs 99. Leaving gives nothing back.
  expect(club.wallet).toBe(901);
});

test('ends with its time and comes back with a renewal', async () => {
  const { container } = await open();
  await order(container);
  // A month lasts 30 days here. The order itself has taken 5 seconds, so after 29 more days the
  // membership still runs, and one day later it is over by those seconds.
  await clock.pass(29 * DAY);
  expect(seen(container)).toContain('星星糖 2, gifts');
  // Nothing is asked for or told in between: the badge has to go by the passing of time alone.
  await clock.pass(DAY);
  expect(seen(container)).toContain('no badge, no gifts');
  expect(await order(container, 'renew')).toBe('success');
  expect(seen(container)).toContain('星星糖 2, gifts');
  await clock.pass(31 * DAY);
  expect(seen(container)).toContain('no badge, no gifts');
});

test('is nobody else’s, not even when an answer comes late', async () => {
  const { club, container, enter } = await open();
  await order(container);
  // The answer is due after 1000 ms and the user changes after 500, so it arrives when somebody
  // else is signed in.
  club.delay = 1000;
  void container.handle(fanClubHomeProvider(ANCHOR)).refreshSilently();
  await clock.pass(500);
  container.handle(testUserProvider).become(EVA);
  enter();
  // The count is unknown as well: the page that the former user had loaded isn't shown to the next
  // one.
  expect(seen(container)).toBe('no badge, no gifts, unknown');
  await clock.pass(5000);
  // The one member counted is the former user. Eva sees the count but gets neither badge nor gifts
  // from it.
  expect(seen(container)).toBe('no badge, no gifts, 1');
});

test('shows its anchor’s panel to the anchor alone, and asks for it as nobody else', async () => {
  const { container } = await open();
  const asked = vi.spyOn(container.handle(fanClubRepositoryProvider), 'getLiveRoomPanel');
  // Only the number of calls matters, so the panel's content is left empty.
  asked.mockResolvedValue(null);
  container.handle(testUserProvider).become(ANCHOR);
  container.listen(fanClubLiveRoomPanelProvider(ANCHOR), () => {});
  await clock.pass(100);
  expect(asked).toHaveBeenCalledTimes(1);
  container.handle(testUserProvider).become(EVA);
  await clock.pass(100);
  // The panel is still listened to, yet the change of user brings no second request.
  expect(asked).toHaveBeenCalledTimes(1);
});

test('is paid by nobody who has signed in since it was asked for', async () => {
  const { club, container } = await open();
  // The order is under way but no answer has come when the user changes, since order returns at
  // its first wait.
  const joining = order(container);
  container.handle(testUserProvider).become(EVA);
  expect(await joining).toBe('failure');
  // The untouched starting balance: neither the former user nor Eva has paid.
  expect(club.wallet).toBe(1000);
});

// Each row gives the number of answers that get lost and the outcome expected of each try. With
// one lost and an unreadable club, the first try fails and the second succeeds, without a second
// payment.
test.each([
  ['the club tells', 1, ['success']],
  ['nobody tells', 1, ['failure', 'success']],
  ['nobody tells twice', 2, ['failure', 'failure', 'success']],
])('an order whose answer is lost is paid once: %s', async (_, toLose, outcomes) => {
  const { club, container } = await open();
  club.toLose = toLose;
  for (const outcome of outcomes) {
    // The club can be read only during the try that is to succeed, so the earlier ones have no way
    // to find out what was booked.
    club.isReadable = outcome === 'success';
    expect(await order(container)).toBe(outcome);
  }
  // 1000 less 99 once, however many tries it took.
  expect(club.wallet).toBe(901);
  // A lost answer hides nothing from the club's page either.
  expect(seen(container)).toBe('星星糖 2, gifts, 1');
  // A renewal after a settled order is a new one, even if its answer is lost as well: 901 less 99
  // is 802.
  club.toLose = 1;
  expect(await order(container, 'renew')).toBe('success');
  expect(club.wallet).toBe(802);
});

test('whoever paid with their last diamonds and never heard of it needs no more', async () => {
  const { club, container } = await open();
  // Exactly the price of one month. After the first try the wallet holds 0, so a second try that
  // looked at the balance before the earlier order would be refused.
  club.wallet = 99;
  club.toLose = 1;
  club.isReadable = false;
  // The entries are worked out from left to right, so the second order starts only when the first
  // has failed.
  expect([await order(container), await order(container)]).toEqual(['failure', 'success']);
  expect(club.wallet).toBe(0);
});

test('a renewal days after one whose answer was lost is another one', async () => {
  const { club, container } = await open();
  await order(container);
  club.toLose = 1;
  club.isReadable = false;
  expect(await order(container, 'renew')).toBe('failure');
  await clock.pass(2 * DAY);
  expect(await order(container, 'renew')).toBe('success');
  // Three payments of 99: the join, the renewal whose answer was lost, and the one two days later.
  // Tried again at once, the last would have counted as the same order.
  expect(club.wallet).toBe(703);
});

test('an order isn’t taken for one that was booked after it', async () => {
  const { club, container } = await open();
  await order(container);
  club.toLose = 1;
  club.isReadable = false;
  expect(await order(container, 'renew')).toBe('failure');
  // Another tier makes it another order, so it is paid for although the one before is still in
  // doubt.
  expect(await order(container, 'renew', ANCHOR, { ...monthly, id: '2' })).toBe('success');
  expect(club.wallet).toBe(703);
  expect(await order(container, 'renew')).toBe('success');
  // With a later order booked, the lost renewal no longer stands for this one: 703 less 99 is 604.
  expect(club.wallet).toBe(604);
});

test('an order that never arrived isn’t taken for an earlier one that was booked', async () => {
  const { club, container } = await open();
  const renew = () => order(container, 'renew', ANCHOR, { ...monthly, id: '2' });
  club.isReadable = false;
  club.toLose = 1;
  expect(await order(container)).toBe('failure');
  club.toLose = 1;
  // From here a lost order doesn't reach the club at all, while the join before it was booked and
  // only its answer was lost.
  club.hearsLost = false;
  // The wallet is read after the order has ended. It still shows the join alone, so the second
  // renewal has to be a real payment and brings it to 802.
  expect([await renew(), club.wallet]).toEqual(['failure', 901]);
  expect([await renew(), club.wallet]).toEqual(['success', 802]);
});

test('who quits and joins again joins again, also after an order whose answer was lost', async () => {
  const { club, container } = await open();
  club.toLose = 1;
  club.isReadable = false;
  expect(await order(container)).toBe('failure');
  club.isReadable = true;
  // Leaving settles the join that was in doubt. Otherwise the next join would be taken for the
  // lost one and succeed without making anybody a member.
  const quit = container.handle(fanClubJoinActionControllerProvider).quit(ANCHOR);
  await Promise.all([quit, clock.pass(100)]);
  expect(seen(container)).toBe('no badge, no gifts, 0');
  expect(await order(container)).toBe('success');
  // Two joins were paid for: 1000 less twice 99.
  expect([seen(container), club.wallet]).toEqual(['星星糖 2, gifts, 1', 802]);
});

test('who has left and never heard of it has left, also at the second try', async () => {
  const { club, container } = await open();
  await order(container);
  club.toLose = 1;
  // The first round loses the answer, the second leaves a club that has already been left. Neither
  // may throw, as Promise.all would pass that on and fail the test.
  for (let tries = 0; tries < 2; tries++) {
    const quit = container.handle(fanClubJoinActionControllerProvider).quit(ANCHOR);
    await Promise.all([quit, clock.pass(100)]);
    expect(seen(container)).toBe('no badge, no gifts, 0');
  }
});

test('an order goes alone, and none goes that can’t be paid', async () => {
  const { club, container } = await open();
  const action = container.handle(fanClubJoinActionControllerProvider);
  // Started and not awaited, so it is still under way when the next order comes, which fails at
  // once instead of waiting its turn.
  const second = action.join({ anchorId: ANCHOR, tier: monthly, room });
  expect(await order(container)).toBe('failure');
  expect(await second).toBe('success');
  // One diamond short of the price.
  club.wallet = 98;
  expect(await order(container, 'renew')).toBe('insufficientDiamondBalance');
  // Neither the order that came too early nor the one that couldn't be paid was booked.
  expect(club.bookings.size).toBe(1);
});

test('another anchor’s club gives no badge in this room', async () => {
  const { container } = await open();
  // The profile's page of that club is open while the room plays in the small window.
  container.listen(fanClubHomeProvider('8'), () => {});
  await clock.pass(100);
  expect(await order(container, 'join', '8')).toBe('success');
  // The room's host still has no members, and the news of the booking names anchor 8, so the badge
  // stays off.
  expect(seen(container)).toBe('no badge, no gifts, 0');
});

test('a message that was faster than an answer isn’t undone by it', async () => {
  const { club, container } = await open();
  await order(container);
  // Hands a notice to the room as if it had just been received, with its body read the way a real
  // one is.
  const tell = (body: object) =>
    container
      .handle(heardClubNewsProvider)
      .emit({ type: 'system_notice', ...systemNoticeBody.fromJson(body) } as ImLiveRoomSystemNoticeEnvelope);
  const home = () => container.read(fanClubHomeProvider(ANCHOR)).data;
  // The answer to this request is still on its way when the notices come, and it brings the levels
  // from before them.
  void container.handle(fanClubHomeProvider(ANCHOR)).refreshSilently();
  await clock.pass(5);
  club.clubLevel = 4;
  club.members.set(BEN, { until: clock.now() + DAY, level: 5 });
  tell({ text: '恭喜「星星糖」真爱团升至4级' });
  tell({ upgradeType: 1, intimacyLevel: 5, upgradedUserId: BEN });
  // Somebody else's rise must not touch the user's own level, which stays 5 and doesn't become 9.
  tell({ upgradeType: 1, intimacyLevel: 9, upgradedUserId: EVA });
  expect(home()).toMatchObject({ clubLevel: 4, memberLevel: 5 });
  // By now the older answer has come in, and it must not put the levels back.
  await clock.pass(8);
  expect(home()).toMatchObject({ clubLevel: 4, memberLevel: 5 });
  // The badge bears the member's level 5, not the club's level 4.
  expect(seen(container)).toBe('星星糖 5, gifts, 1');
});

test('of two searches among the members the last one counts', async () => {
  const { club, container } = await open();
  for (const name of ['anna', 'ben', 'bella']) club.members.set(name, { until: 0, level: 1 });
  const members = container.handle(fanClubMembersControllerProvider(ANCHOR));
  container.listen(fanClubMembersControllerProvider(ANCHOR), () => {});
  await clock.pass(100);
  // The search for "a" is answered after 500 ms, the one for "ben" after 10 + 50 = 60 ms. The
  // older answer thus comes last and would put anna and bella in the list.
  club.delay = 500;
  void members.search('a');
  await clock.pass(10);
  club.delay = 50;
  void members.search('ben');
  await clock.pass(1000);
  expect(members.state.items.map(({ nickName }) => nickName)).toEqual(['ben']);
  // The search that was overtaken must not leave the list waiting either.
  expect(members.state.isLoadingMore).toBe(false);
});

test('who was searched for isn’t taken for everybody when the others can’t be had', async () => {
  const { club, container } = await open();
  for (const name of ['anna', 'ben']) club.members.set(name, { until: 0, level: 1 });
  const members = container.handle(fanClubMembersControllerProvider(ANCHOR));
  container.listen(fanClubMembersControllerProvider(ANCHOR), () => {});
  await Promise.all([members.search('ben'), clock.pass(100)]);
  club.isReadable = false;
  await Promise.all([members.refreshSilently(), clock.pass(100)]);
  // Ben was a true answer to the search but would be a wrong one to the question who is in the
  // club, so the list is emptied and not kept.
  expect([members.state.status, members.state.items]).toEqual(['failed', []]);
});
