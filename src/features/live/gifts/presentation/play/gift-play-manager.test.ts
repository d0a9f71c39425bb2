/*
 * Drives bubbles, chat lines and films through the real controllers, on a clock that moves when a
 * test lets it pass. `enter` opens a room as the user 'me' and returns short ways to give, to read
 * what is shown and to leave. Gifts go in through the manager and are read back from the
 * providers. Bubbles and lines are written per frame, so the tests pass 16 ms before they read
 * them; films can be read at once.
 */
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { giftNoticesProvider } from '../../../room/state/gift-notices';
import { liveRecord, openTestRooms } from '../../../room/state/open-test-room';
import { testFilm, testGift, testSender } from '../../domain/test-gifts';
import { liveAudienceGiftDisplaySettingsProvider } from '../settings/gift-display-settings';
import { giftFilmsProvider } from './gift-films';
import { giftPlayManagerProvider } from './gift-play-manager';

const clock = testClock();

const film = testGift('film', { effects: [testFilm] });

function enter() {
  const { container, inside } = openTestRooms([
    override(preferencesStoreProvider, () => new PreferencesStore()),
    override(currentUserIdProvider, () => 'me'),
  ]);
  const room = inside();
  const manager = container.handle(giftPlayManagerProvider);
  const films = container.handle(giftFilmsProvider);
  return {
    container,
    room,
    manager,
    films,
    /** From the page that shows the room. */
    leave: films.show(),
    give: (sender: string, gift = testGift('x'), quantity = 1) =>
      manager.enqueue({ gift, sender: testSender(sender), giftIconUrl: null, quantity }),
    bubbles: () => container.read(giftPlayManagerProvider).slots.map(({ count }) => count),
    lines: () =>
      container.read(giftNoticesProvider).map(({ senderId, quantity }) => `${senderId}${quantity}`),
    // An id ends in its serial, so the last character tells films apart as long as fewer than ten
    // have been given.
    playing: () => container.read(giftFilmsProvider).activeFullscreenPlay?.instanceId.slice(-1) ?? null,
    settings: container.handle(liveAudienceGiftDisplaySettingsProvider),
  };
}

it('counts five one by one, in the bubble and in the chat, and writes once a frame', async () => {
  const { container, give, bubbles, lines } = enter();
  let writes = 0;
  container.listen(giftPlayManagerProvider, () => writes++);
  give('anna', testGift('x'), 5);
  for (let i = 0; i < 30; i++) give(`ben${i % 3}`);
  await clock.pass(16);
  // Anna's first unit shows at once, and the single gifts of each ben aren't spaced out, so 31
  // units end in one write.
  expect([bubbles(), writes]).toEqual([[1, 10], 1]);
  // Anna's units come at 0, 150 and 300 ms, so at 316 ms three of five are counted. The two given
  // next join the same count, which ends at seven.
  await clock.pass(300);
  expect([bubbles()[0], lines().at(0)]).toEqual([3, 'anna3']);
  give('anna', testGift('x'), 2);
  await clock.pass(2000);
  expect([bubbles()[0], lines().at(0)]).toEqual([7, 'anna7']);
});

it('a line of the chat counts on for 2.5 seconds, and the last one comes first', async () => {
  const { give, lines } = enter();
  // Anna gives at 0, 2400 and 4901 ms. The gap of 2400 lets her line grow to two, the gap of 2501
  // opens a new one.
  for (const [wait, sender] of [
    [0, 'anna'],
    [2000, 'ben'],
    [400, 'anna'],
    [2501, 'anna'],
  ] as const) {
    await clock.pass(wait);
    give(sender);
  }
  await clock.pass(16);
  expect(lines()).toEqual(['anna1', 'anna2', 'ben1']);
  for (let i = 0; i < 45; i++) give(`c${i}`);
  await clock.pass(16);
  expect(lines()).toHaveLength(40);
});

it('plays each film once, and is held up by none', async () => {
  const { give, playing, films } = enter();
  give('anna', film, 2);
  give('anna', testGift('x'));
  give('ben', film);
  const watched = [playing()];
  films.markFullscreenEffectPlaybackStarted('gift_fullscreen_1');
  await clock.pass(15_000);
  watched.push(playing());
  films.completeFullscreenEffect('gift_fullscreen_1');
  // The second call names a film that no longer plays, so it must not skip film 2.
  films.completeFullscreenEffect('gift_fullscreen_1');
  watched.push(playing());
  // The second never begins, the third never ends.
  await clock.pass(15_000);
  watched.push(playing());
  films.markFullscreenEffectPlaybackStarted('gift_fullscreen_3');
  await clock.pass(29_999);
  watched.push(playing());
  await clock.pass(1);
  expect([...watched, playing()]).toEqual(['1', '1', '2', '3', '3', null]);
});

it('makes up for no film that was given while nobody saw the room', () => {
  const { give, playing, films, leave } = enter();
  // Two pages hold the room, so leaving one stops nothing. When the second leaves, the queue is
  // dropped, and the three gifts refused after that use up no serial, which is why ben's film is
  // the fourth.
  const leaveNextPage = films.show();
  leave();
  give('anna', film, 3);
  expect(playing()).toBe('1');
  leaveNextPage();
  give('anna', film, 3);
  films.show();
  expect(playing()).toBe(null);
  give('ben', film);
  expect(playing()).toBe('4');
});

it('shows what the user wants to see, from the next moment on', async () => {
  const { container, give, bubbles, lines, playing, settings } = enter();
  const change = (off: object) =>
    settings.change({ ...container.read(liveAudienceGiftDisplaySettingsProvider), ...off });
  give('anna', film, 3);
  await clock.pass(16);
  void change({ disableBubbles: true, disableEffects: true });
  await clock.pass(1000);
  expect([bubbles(), lines(), playing()]).toEqual([[], ['anna3'], '1']);
  void change({ disableSound: true });
  give('anna', film);
  expect(playing()).toBe(null);
});

it('shows nothing of the last broadcast in the next one', async () => {
  const { room, give, bubbles, lines, playing } = enter();
  give('anna', film, 3);
  await clock.pass(16);
  expect([bubbles(), lines(), playing()]).toEqual([[1], ['anna1'], '1']);
  room.takeRecord(null);
  room.takeRecord({ ...liveRecord, liveRecordId: 'r2' });
  // The two units still waiting were due at 150 and 300 ms; the second that passes shows that they
  // went with the old broadcast.
  await clock.pass(1000);
  expect([bubbles(), lines(), playing()]).toEqual([[], [], null]);
});

it('takes back what wasn’t booked, and leaves nothing behind when the visit is over', async () => {
  const { container, manager, give, bubbles } = enter();
  for (let i = 0; i < 3; i++) give('me');
  manager.rollbackOptimisticGiftTrack('x', 2, 'me');
  await clock.pass(16);
  expect(bubbles()).toEqual([1]);
  give('anna', film, 50);
  container.dispose();
  // Longer than one step of 150 ms: the count of fifty wakes once, finds the visit over and must
  // not set another timer.
  await clock.pass(200);
  expect(clock.waiting).toBe(0);
});
