/*
 * Asks how two users stand to each other, changes that, and pages through lists of people. The
 * three lists share one body, reader and empty answer; each row overrides what differs. The mutual
 * list also passes its rows through a logger before the caller gets them.
 */
import { many } from '../../../json/record';
import { Log } from '../../../log/log';
import { type ApiOf, post } from '../endpoint';
import {
  CommunityFollowListItemDto,
  CommunityFollowOperationResultDto,
  CommunityFollowRelationDto,
  type CommunityFollowStatus,
  communityFollowCodes,
} from './community-follow-dto';

interface Asked {
  readonly userId: string;
  readonly pageNo: number;
}

type AskedWithSize = Asked & { readonly pageSize: number };

/**
 * pageFollowers takes this as it is, so its callers choose the page size themselves.
 */
const people = {
  body: ({ userId, pageNo, pageSize }: AskedWithSize) => ({ userId, pageNo, pageSize }),
  digits: ['userId'],
  read: many(CommunityFollowListItemDto),
  empty: () => [],
};

export const communityFollowRows = {
  fetchRelation: post('/p/community/follow/relation', {
    body: ({ followeeId }: { followeeId: string }) => ({ followeeId }),
    digits: ['followeeId'],
    read: CommunityFollowRelationDto.fromJson,
  }),
  operateFollow: post('/p/community/follow/operate', {
    body: (ask: {
      followeeId: string;
      /**
       * 'mutual' can't be asked for, since it also depends on the other person.
       */
      status: Exclude<CommunityFollowStatus, 'mutual'>;
      /** The live session in which it happened. */
      liveRecordId?: string;
    }) => ({
      followeeId: ask.followeeId,
      targetStatus: communityFollowCodes[ask.status],
      liveRecordId: ask.liveRecordId?.trim() || undefined,
    }),
    digits: ['followeeId'],
    read: CommunityFollowOperationResultDto.fromJson,
  }),
  pageFollowing: post('/p/community/follow/following/page', {
    ...people,
    // The size stands after the spread and so is always 20 here.
    body: (asked: Asked) => people.body({ ...asked, pageSize: 20 }),
  }),
  pageFollowers: post('/p/community/follow/follower/page', people),
  pageMutual: post('/p/community/follow/mutual/page', {
    ...people,
    // Must follow the spread of people, or the shared reader would win and nothing would be
    // logged.
    read: (data) => logged(people.read(data)),
    empty: () => logged([]),
  }),
};

/**
 * Returns the same list that it got, so it can wrap a reader without changing the result.
 */
function logged(items: readonly CommunityFollowListItemDto[]): readonly CommunityFollowListItemDto[] {
  Log.i(`[CommunityFollowApi] pageMutual response: ${items.length} items`);
  for (const [at, { followerId, followeeId, status, user }] of items.entries()) {
    const people = `followerId=${followerId}, followeeId=${followeeId}`;
    const code = communityFollowCodes[status];
    Log.i(
      `[CommunityFollowApi] pageMutual item[${at}]: ${people}, status=${code}, user=${user?.userId ?? null}`,
    );
  }
  return items;
}

export type CommunityFollowApi = ApiOf<typeof communityFollowRows>;
