/*
 * Sets or clears the user's favorite mark on a target and reads back the resulting status and
 * count. One code table serves both ways: the request turns a status into its code, the answer
 * turns a code into a status, with 'unfavorited' for a code it doesn't know.
 */
import { caseOf, id, int, type RecordOf, record } from '../../../json/record';
import { type ApiOf, post } from '../endpoint';
import { type CommunityTarget, communityTargetType, targetFields } from './community-target';

export const communityFavoriteCodes = { favorited: 'FAVORITED', unfavorited: 'UNFAVORITED' } as const;
export type CommunityFavoriteStatus = keyof typeof communityFavoriteCodes;

export const CommunityFavoriteOperationResultDto = record({
  targetType: communityTargetType,
  targetId: id,
  status: caseOf<CommunityFavoriteStatus>(communityFavoriteCodes, 'unfavorited'),
  favoriteCount: int,
});
export type CommunityFavoriteOperationResultDto = RecordOf<typeof CommunityFavoriteOperationResultDto>;

export const communityFavoriteRows = {
  operateFavorite: post('/p/community/favorite/operate', {
    // Names the wanted state instead of flipping the present one: 'favorited' sends FAVORITED
    // whatever was set before.
    body: ({ target, status }: { target: CommunityTarget; status: CommunityFavoriteStatus }) => ({
      ...targetFields(target),
      targetStatus: communityFavoriteCodes[status],
    }),
    digits: ['targetId'],
    read: CommunityFavoriteOperationResultDto.fromJson,
  }),
};

export type CommunityFavoriteApi = ApiOf<typeof communityFavoriteRows>;
