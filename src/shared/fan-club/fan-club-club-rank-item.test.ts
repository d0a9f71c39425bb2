/*
 * Checks how a service record becomes a rank item. Names are trimmed, the anchor's name steps in
 * for a blank club name, and the first id of at least 1, the anchor's before the room's, becomes
 * the profile.
 */
import { expect, it } from 'vitest';
import { FanClubClubRankItemDto } from '@/core/network/api/fan-club/fan-club-dto';
import { FanClubClubRankItem } from './fan-club-club-rank-item';

it.each([
  [{ anchorUserId: 7, roomId: 8, clubName: ' 星星糖 ' }, ['7', '星星糖']],
  [{ anchorUserId: 0, roomId: 8, clubName: ' ', anchorNickName: ' 小满 ' }, ['8', '小满']],
  [{ roomId: -1 }, [null, '']],
])('%j leads to %j', (json, [profileId, displayClubName]) => {
  const item = FanClubClubRankItem.of(FanClubClubRankItemDto.fromJson(json));
  expect(item).toMatchObject({ profileId, displayClubName });
});
