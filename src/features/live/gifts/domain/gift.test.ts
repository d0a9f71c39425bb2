/*
 * Checks the rules around a gift: which effect plays for a quantity, how a resource is told by
 * format, which film of the app stands in, what club membership unlocks and in what order the
 * fullscreen queue plays. The small builders fill in just what a case needs, so a case shows only
 * the values that decide it.
 */
import { expect, it } from 'vitest';
import { fullscreenEffectForQuantity, type Gift, unlockedForActiveFanClubMember } from './gift';
import { type GiftEffect, GiftEffectResourceFormatResolver } from './gift-effect';
import { GiftFullscreenEffectQueue } from './gift-fullscreen-effect-queue';
import { GiftLocalAsset } from './gift-local-asset';

/**
 * Fits any quantity from `minQuantity` on, since a `maxQuantity` of 0 sets no upper limit.
 */
const effect = (sortOrder: number, minQuantity = 1, more: Partial<GiftEffect> = {}): GiftEffect => ({
  type: 1,
  name: '',
  assetPath: '',
  resourceUrl: 'a.pag',
  format: 'pag',
  duration: 4,
  minQuantity,
  maxQuantity: 0,
  sortOrder,
  status: 1,
  ...more,
});
/**
 * The cast hides that most fields are absent, so a function under test that reads another field
 * gets undefined.
 */
const gift = (more: Partial<Gift>) => ({ effects: [], locked: false, ...more }) as Partial<Gift> as Gift;

// The last column is the place in the list of the effect that should play, -1 for none. For 10,
// orders 5 and 2 both fit and 2 wins; for 9, the one that begins at 10 falls out and 5 is left.
it.each([
  ['the lowest order that fits', 10, [effect(5), effect(2, 10)], 1],
  ['none that begins later', 9, [effect(5), effect(2, 10)], 0],
  ['none that ends before', 10, [effect(1, 1, { maxQuantity: 9 }), effect(5)], 1],
  ['the first of two', 1, [effect(3), effect(3)], 0],
  ['none without a film', 1, [effect(1, 1, { resourceUrl: '' }), effect(2, 1, { format: 'unknown' })], -1],
  ['none that is out of use', 1, [effect(1, 1, { status: 0 }), effect(1, 1, { type: 2 })], -1],
])('plays %s', (_, quantity, effects, index) => {
  expect(fullscreenEffectForQuantity(gift({ effects }), quantity)).toBe(effects[index] ?? null);
});

// Covers capitals and a query behind the ending, a prefix, JSON, a `format` parameter and blanks
// around a path.
it.each([
  ['https://a.test/x.MP4?sig=1', 'vap'],
  ['pag:assets/x', 'pag'],
  ['{"type":"vap","url":"x"}', 'vap'],
  ['https://a.test/x?format=pag', 'pag'],
  [' assets/pag/x.pag ', 'pag'],
  ['x.gif', 'unknown'],
  ['', 'unknown'],
])('takes %s for %s', (resource, format) => {
  expect(GiftEffectResourceFormatResolver.fromResource(resource)).toBe(format);
});

it.each([
  [{ giftId: '3', giftName: '花束' }, 'assets/pag/live_gift/bixin_tutu.pag'],
  [{ giftId: '9', giftName: '大花束' }, 'assets/pag/live_gift/huashu.pag'],
  [{ giftId: '9', giftName: 'x', effectName: 'ZhiHe' }, 'assets/pag/live_gift/zhihe.pag'],
  [{ giftId: '9', giftName: 'x', resource: 'assets/own.pag' }, 'assets/own.pag'],
  [{ giftId: '9', giftName: 'x', resource: 'https://a.test/own.pag' }, ''],
])('finds the app’s own film for %j', (named, path) => {
  expect(GiftLocalAsset.localFirstPagAssetPath(named)).toBe(path);
});

it('unlocks only what the club locks', () => {
  // Only the reason 2 marks this one as the club's, as the other two club fields are not set.
  const forMembers = gift({ locked: true, status: 0, lockedReason: 2 });
  expect(unlockedForActiveFanClubMember(forMembers)).toMatchObject({ locked: false, status: 1 });
  const forOthers = gift({ locked: true, lockedReason: 1, requireFanClub: false, requiredFanClubLevel: 0 });
  // The very same object has to come back, not an equal copy.
  expect(unlockedForActiveFanClubMember(forOthers)).toBe(forOthers);
});

it('plays each of a batch, and then the next one', () => {
  const batch = (firstSerial: number, quantity: number) => ({
    gift: gift({}),
    effect: effect(1),
    firstSerial,
    quantity,
  });
  // Serials 1 and 2 belong to the first batch, 3 to the second: three plays in two batches.
  let queue = GiftFullscreenEffectQueue.empty.append(batch(1, 2)).append(batch(3, 1));
  const played = [];
  for (; queue.first; queue = queue.withoutFirst()) {
    // Only the last character is compared, which suffices while serials have one digit.
    played.push([queue.first.instanceId.slice(-1), queue.length, queue.batchCount]);
  }
  expect(played).toEqual([
    ['1', 3, 2],
    ['2', 2, 2],
    ['3', 1, 1],
  ]);
  // Taking from an empty queue gives back the same queue.
  expect(queue.withoutFirst()).toBe(queue);
  expect(() => queue.append(batch(4, 0))).toThrow('播放次数必须大于零');
});
