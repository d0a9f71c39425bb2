/*
 * Tests which club level the header shows. A viewer gets the higher of two levels, but the club's
 * counts only for members; an anchor's panel goes before the room's; nothing below 1 shows.
 */
import { expect, it } from 'vitest';
import { resolveLiveHeaderAnchorClubLevel, resolveLiveHeaderAudienceMemberLevel } from './club-levels';

it.each([
  [false, 9, 5, 5],
  [true, 7, 5, 7],
  [true, 2, 5, 5],
  [true, 0, null, null],
  [false, 3, null, null],
])(
  'a viewer (member: %s) of level %s by the club and %s by the room sees %s',
  (isMember, home, worn, shown) => {
    expect(resolveLiveHeaderAudienceMemberLevel(isMember, home, worn)).toBe(shown);
  },
);

it.each([
  [3, 8, 3],
  [0, 4, 4],
  [null, 0, null],
])('an anchor whose panel says %s and whose room said %s sees %s', (panel, login, shown) => {
  expect(resolveLiveHeaderAnchorClubLevel(panel, login)).toBe(shown);
});
