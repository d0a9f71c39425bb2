/*
 * Plays scripted gifts through the pure track functions and compares a one-line picture of the
 * result. A case names its gifts by the time they come, `play` walks a made-up clock and hands
 * each state on to the next step, and `look` turns the last one into text. No timer runs, so the
 * expected phases follow from the times alone.
 */
import { expect, it } from 'vitest';
import { emptyTracks, type GiftTracks, give, nextChangeOf, pass, takeBack, withIcon } from './gift-tracks';
import { testGift, testSender } from './test-gifts';

/** `anna x2` for two of gift x; the user's own are `me`. */
function given(text: string) {
  // The digits are optional and then come as an empty string, not as undefined, so the default of
  // '1' covers only a text that does not match; `count || 1` below covers the rest.
  const [, sender = '', gift = '', count = '1'] = /^(\w+) ([a-z]+)(\d*)$/.exec(text) ?? [];
  return {
    gift: testGift(gift),
    sender: testSender(sender),
    count: Number(count || 1),
    isOwnGift: sender === 'me',
    giftIconUrl: null,
  };
}

/** Gifts at their times, and what the tracks look like at the end: `lower | upper | who waits`. */
function play(gifts: Readonly<Record<number, string | readonly string[]>>, until: number): GiftTracks {
  let tracks = emptyTracks;
  // The clock goes in steps of 10 ms, so a gift at a time that is no multiple of 10 would never be
  // given.
  for (let now = 0; now <= until; now += 10) {
    // Time passes before the gifts of the same moment are given, so a track that becomes free now
    // can be taken now.
    tracks = pass(tracks, now);
    for (const text of [gifts[now] ?? []].flat()) tracks = give(tracks, given(text), now);
  }
  return tracks;
}

/**
 * Slots are looked up by track and not by their place in the list, since a bubble that takes over
 * the lower track is appended behind the upper one.
 */
const look = ({ slots, pendingGifts }: GiftTracks) =>
  [
    ...[0, 1].map((track) => {
      const slot = slots.find(({ trackIndex }) => trackIndex === track);
      return slot ? `${slot.sender.id} ${slot.gift.id}${slot.count} ${slot.phase}` : '-';
    }),
    pendingGifts.map(({ sender, gift, count }) => `${sender.id} ${gift.id}${count}`).join(', '),
  ].join(' | ');

// A bubble enters for 350 ms, stays 5000 and leaves in 300: `anna x` from 0 begins to leave at
// 5350 and is gone at 5650, when `cora z` moves in. Called back at 5450, it stays until 10450.
it.each([
  ['counts on in one bubble', { 0: 'anna x', 400: 'anna x', 900: 'anna x' }, 900, 'anna x3 visible | - | '],
  ['leaves 5 seconds after the last one', { 0: 'anna x', 900: 'anna x' }, 5890, 'anna x2 visible | - | '],
  ['and then goes', { 0: 'anna x', 900: 'anna x' }, 5900, 'anna x2 exiting | - | '],
  ['and is gone', { 0: 'anna x', 900: 'anna x' }, 6200, '- | - | '],
  ['called back on its way out', { 0: 'anna x', 5450: 'anna x' }, 10_440, 'anna x2 visible | - | '],
  [
    'waits for a free track',
    { 0: 'anna x', 1000: ['ben y', 'cora z', 'cora z'] },
    5000,
    'anna x1 visible | ben y1 visible | cora z2',
  ],
  [
    'and takes it',
    { 0: 'anna x', 1000: ['ben y', 'cora z', 'cora z'] },
    5650,
    'cora z2 entering | ben y1 visible | ',
  ],
  [
    'of one’s own never waits for others',
    { 0: ['anna x', 'ben y', 'cora z'], 400: ['anna x', 'me x', 'dora x'] },
    400,
    'anna x2 visible | me x1 entering | cora z1, dora x1',
  ],
])('a gift %s', (_, gifts, until, expected) => {
  expect(look(play(gifts, until))).toBe(expected);
});

it('drops the newest of others when 20 wait, and one’s own only when all are', () => {
  // Gives each gift a letter of its own from `a` on, so that no two count as one combo: 20 end at
  // `t`, 21 at `u`.
  const many = (sender: string, count: number) =>
    Array.from({ length: count }, (_, at) => `${sender} ${String.fromCharCode(97 + at)}`);
  // Both tracks hold own gifts, which make no room for another own one, so everything after them
  // has to wait.
  const shown = ['me xx', 'me yy'];
  const others = play({ 0: [...shown, 'me x', ...many('cora', 20)] }, 0).pendingGifts;
  expect([others.length, others[0]?.sender.id, others.at(-1)?.gift.id]).toEqual([20, 'me', 's']);
  // With only own gifts waiting, the newest is dropped: `u` goes, `t` stays in front.
  const own = play({ 0: [...shown, ...many('me', 21)] }, 0).pendingGifts;
  expect([own.length, own[0]?.gift.id, own.at(-1)?.gift.id]).toEqual([20, 't', 'a']);
});

it.each([
  ['some of a bubble', 'me::x', 2, 'me x1 visible | anna y1 visible | cora z2'],
  ['more than a bubble has', 'me::x', 9, 'cora z2 entering | anna y1 visible | '],
  ['some that wait', 'cora::z', 1, 'me x3 visible | anna y1 visible | cora z1'],
  ['what isn’t there', 'ben::z', 1, 'me x3 visible | anna y1 visible | cora z2'],
])('takes back %s', (_, key, quantity, expected) => {
  const tracks = play({ 0: ['me x', 'me x', 'me x', 'anna y', 'cora z', 'cora z'] }, 400);
  expect(look(takeBack(tracks, key, quantity, 400))).toBe(expected);
});

it('says when to look again', () => {
  expect(nextChangeOf(emptyTracks)).toBe(null);
  // The earlier end counts: 350 for the first bubble, 450 for the second.
  expect(nextChangeOf(play({ 0: 'anna x', 100: 'ben y' }, 100))).toBe(350);
});

it('puts a picture on the bubble that it belongs to', () => {
  const tracks = play({ 0: ['me x', 'me y'] }, 0);
  // Undefined stands for the null of `withIcon`, when no bubble fits.
  const urls = (giftIds: string[], now: number, senderId = 'me') =>
    withIcon(tracks, { url: '/new', giftIds, senderId }, now)?.slots.map(({ giftIconUrl }) => giftIconUrl);
  expect(urls(['x'], 20_000)).toEqual(['/new', null]);
  expect(urls(['other'], 15_000)).toEqual([null, '/new']);
  expect(urls(['other'], 15_001)).toBe(undefined);
  expect(urls(['x'], 0, 'anna')).toBe(undefined);
});
