/*
 * Tests the queue of arrival cards: its order, its limit, how long people wait and the switch for
 * entry effects. Each test enters a room, sends arrivals by name and then takes the cards off one
 * by one, on a clock that moves only when told to.
 */
import { expect, test } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import type { ImLoginDto } from '@/core/network/api/im/im-login-dto';
import type { ImLiveRoomMemberEnterEnvelope } from '@/shared/im/live-room/im-live-room-message-envelope';
import { entryEffectsProvider } from '../../room/state/entry-effects';
import { openTestRooms } from '../../room/state/open-test-room';
import { roomLoginProvider } from '../../room/state/room-login';
import { liveRoomMemberEnterProvider } from './live-room-member-enter-overlay';

const clock = testClock();

function open() {
  const { container, enter } = openTestRooms();
  enter();
  const cards = container.handle(liveRoomMemberEnterProvider);
  const come = (...names: readonly string[]) => {
    for (const name of names) {
      // A star at the end of a name makes a club member. It is cut from the user id but kept in
      // the nickname, so "ann" and "ann*" are one user whose card shows which news was used.
      const club = name.endsWith('*') ? { fanClubName: 'Stars', fanClubLevel: 2 } : {};
      const arrival = {
        userId: name.replace('*', ''),
        name,
        sentAt: clock.now(),
        fanClubTheme: null,
        ...club,
      };
      cards.greet(arrival as ImLiveRoomMemberEnterEnvelope);
    }
  };
  // The name is read before the card is completed, because completing puts the next card into the
  // state.
  const next = () => {
    const name = cards.state?.nickname;
    if (cards.state) cards.complete(cards.state.id);
    return name;
  };
  return { container, cards, come, next };
}

const crowd = (letter: string, count: number, end = '') =>
  Array.from({ length: count }, (_, at) => `${letter}${at}${end}`);

test('greets members of the club first, and nobody twice', () => {
  const { come, next, cards } = open();
  come('ann', 'ben', 'eve*', 'ben', 'ann');
  // Ann's card is already showing when the news of her club arrives; it must change in place and
  // keep its id.
  const { id } = cards.state as { id: number };
  come('ann*');
  expect(cards.state).toMatchObject({ id, fanClubTag: { clubName: 'Stars' } });
  expect([next(), next(), next(), next()]).toEqual(['ann*', 'eve*', 'ben', undefined]);
});

test('wears the room’s club colour when the news of the arrival has none', () => {
  const { container, come, cards } = open();
  container.handle(roomLoginProvider).take({ themeColor: '#ff8800' } as ImLoginDto);
  come('eve*');
  expect(cards.state?.fanClubTag?.themeColor).toBe('#ff8800');
});

test('lets those go first who belong to no club, when too many wait', () => {
  const { come, next } = open();
  come('first', ...crowd('a', 20), 'club*', 'last');
  const greeted = Array.from({ length: 21 }, next);
  // With 20 waiting, "club*" pushes out a0 and "last" pushes out a1. The club member then moves to
  // the front, so a2 follows.
  expect([greeted[1], greeted[2], greeted.at(-1)]).toEqual(['club*', 'a2', 'last']);
  come('first', ...crowd('c', 20, '*'), 'nobody', 'c20*');
  // Among club members "nobody" is the one to go, although they came last. When "c20*" comes there
  // are only members left, so the earliest, c0*, goes.
  expect(Array.from({ length: 22 }, next).slice(1, 3)).toEqual(['c1*', 'c2*']);
});

test('forgets who has waited too long, and everybody when the effects are switched off', async () => {
  const { container, come, next, cards } = open();
  come('ann', 'ben');
  await clock.pass(10_000);
  come('eve');
  // Both cards have gone, though nobody has drawn them.
  expect([next(), next()]).toEqual(['eve', undefined]);
  // One card is showing and one is waiting; switching off must clear both, and Eve's arrival
  // afterwards must not be queued.
  come('ann', 'ben');
  container.handle(entryEffectsProvider).allow(false);
  come('eve');
  expect(cards.state).toBeNull();
});
