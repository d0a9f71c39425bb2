/*
 * Joins nine community clients into one object behind a single provider. Eight are made by apiOf,
 * each from the table of rows that its own module exports; the ninth comes from a function of its
 * module. All are built together with the same ref when the provider makes its value.
 */
import { provide } from '../../../state/provider';
import { apiOf } from '../endpoint';
import { type CommunityCommentApi, communityCommentRows } from './community-comment-api';
import { type CommunityFavoriteApi, communityFavoriteRows } from './community-favorite-api';
import { type CommunityFollowApi, communityFollowRows } from './community-follow-api';
import { type CommunityLikeApi, communityLikeRows } from './community-like-api';
import { type CommunityPostApi, communityPostRows } from './community-post-api';
import { type CommunityRelationApi, communityRelationRows } from './community-relation-api';
import { type CommunityReportApi, communityReportRows } from './community-report-api';
import { type CommunityStatsApi, communityStatsRows } from './community-stats-api';
import { type CommunityTextImageApi, communityTextImageApiOf } from './community-text-image-api';

/** The whole community, one client for each of its resources. */
export interface CommunityApi {
  readonly comment: CommunityCommentApi;
  readonly favorite: CommunityFavoriteApi;
  readonly follow: CommunityFollowApi;
  readonly like: CommunityLikeApi;
  readonly post: CommunityPostApi;
  readonly relation: CommunityRelationApi;
  readonly report: CommunityReportApi;
  readonly stats: CommunityStatsApi;
  /**
   * Made by communityTextImageApiOf, which takes the ref directly instead of having a table passed
   * to apiOf.
   */
  readonly textImage: CommunityTextImageApi;
}

/**
 * The declared return type ties the object to the interface: a resource added there but not here
 * doesn't compile.
 */
export const communityApiProvider = provide(
  'communityApiProvider',
  (ref): CommunityApi => ({
    comment: apiOf(ref, communityCommentRows),
    favorite: apiOf(ref, communityFavoriteRows),
    follow: apiOf(ref, communityFollowRows),
    like: apiOf(ref, communityLikeRows),
    post: apiOf(ref, communityPostRows),
    relation: apiOf(ref, communityRelationRows),
    report: apiOf(ref, communityReportRows),
    stats: apiOf(ref, communityStatsRows),
    textImage: communityTextImageApiOf(ref),
  }),
  { keep: 'app' },
);
