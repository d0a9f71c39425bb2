/*
 * Declares the locations of the fan club pages and of the assist rank. Most of them share one
 * anchor id in the path, read as 1 to 19 digits and kept as text; the rank takes it from the query
 * instead.
 */
import { query } from '@/router/route-fields';
import { typedRoute } from '@/router/typed-route';
import { queryId, queryOneOf, segmentId } from './route-fields';

const ofAnchor = { anchorId: segmentId() };
export const MineFanClubListRoute = typedRoute('/mine/fan-clubs');
export const MineFanClubDetailRoute = typedRoute('/mine/fan-club/:anchorId', {
  ...ofAnchor,
  pageTitle: query('page-title'),
});
export const MineFanClubLevelRulesRoute = typedRoute('/mine/fan-club/:anchorId/level-rules', ofAnchor);
export const MineFanClubOwnRoute = typedRoute('/mine/my-fan-club/:anchorId', ofAnchor);
export const MineFanClubManageRoute = typedRoute('/mine/my-fan-club/:anchorId/manage', ofAnchor);
export const MineAnchorFanClubMemberSearchRoute = typedRoute(
  '/mine/fan-club/member-search/:anchorId',
  ofAnchor,
);
/**
 * The spread comes first, so that `readFrom` with both spellings of the name replaces what the
 * field brought along.
 */
export const MineFanAssistRankRoute = typedRoute('/mine/fan-assist-rank', {
  period: queryOneOf('period', 'daily', 'weekly', 'monthly'),
  anchorId: { ...queryId('anchorId'), readFrom: ['anchor-id', 'anchorId'] },
});
