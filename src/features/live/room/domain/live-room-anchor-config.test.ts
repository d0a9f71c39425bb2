/*
 * Checks that an anchor's settings survive being written and read, that a text which can't be used
 * gives the defaults, and whose beauty settings win a merge.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { Log } from '@/core/log/log';
import {
  defaultAnchorConfig,
  LiveRoomAnchorConfigCodec,
  mergeBeautyFallback,
} from './live-room-anchor-config';

const { encode, decode } = LiveRoomAnchorConfigCodec;
afterEach(() => vi.restoreAllMocks());

it('reads what it has written, and writes nothing that says nothing', () => {
  const config = {
    ...defaultAnchorConfig,
    beauty: {
      ...defaultAnchorConfig.beauty,
      enabled: true,
      values: { whiten: 40 },
      updatedAtMs: 5,
      touchedIds: ['whiten'] as const,
      selectedGroup: 'skinBeauty' as const,
    },
  };
  expect(decode(encode(config))).toEqual(config);
  // A time of 0, no touched ids and the two empty selections are left out; decoding puts the same
  // defaults back.
  expect(JSON.parse(encode(defaultAnchorConfig)).beauty).toEqual({
    enabled: false,
    selectedFilterId: 'filterNone',
    values: {},
  });
});

it.each(['', '[]', '{', '{"version":3,"giftPlayback":{"disableSound":true}}'])(
  'takes the defaults for %s',
  (text) => {
    vi.spyOn(Log, 'w').mockImplementation(() => {});
    expect(decode(text)).toEqual(defaultAnchorConfig);
  },
);

it('reads texts of other apps and versions as far as they make sense', () => {
  // Version 1 loses its camera part, so `frontEnabled` comes back true in spite of the false here.
  // The 1.5 is no whole number and is dropped alone, while `whiten` beside it stays.
  const json = {
    version: 1,
    giftPlayback: { disableSound: '1', disableEffects: 'yes', disableBubbles: 2 },
    cameraMirror: { frontEnabled: false },
    beauty: { values: { whiten: 4, smooth: 1.5, nose: 3 }, selectedFilterId: 'x', touchedIds: ['rosy', 'x'] },
  };
  expect(decode(JSON.stringify(json))).toMatchObject({
    giftPlayback: { disableSound: true, disableEffects: false, disableBubbles: true },
    cameraMirror: { frontEnabled: true },
    beauty: { values: { whiten: 4 }, selectedFilterId: 'filterNone', touchedIds: ['rosy'] },
  });
});

// With 0 on both sides the amounts alone don't count as a choice, so the remote one wins; a tie at
// 7 stays with the device.
it.each([
  [0, 0, 'remote'],
  [7, 0, 'local'],
  [7, 7, 'local'],
  [7, 8, 'remote'],
])('takes beauty of %i here and %i there from the %s one', (local, remote, winner) => {
  // The amount of `whiten` only marks the side: 1 for local, 2 for remote.
  const of = (updatedAtMs: number, whiten: number) => ({
    ...defaultAnchorConfig,
    beauty: { ...defaultAnchorConfig.beauty, updatedAtMs, values: { whiten } },
  });
  expect(mergeBeautyFallback(of(local, 1), of(remote, 2)).beauty.values.whiten).toBe(
    winner === 'local' ? 1 : 2,
  );
});
