/** Posts as the device keeps them: with the service's keys and codes, and times that say their zone. */
import type { JsonObject } from '@/core/json/json-object';
import { jsonAsMapList } from '@/core/json/json-readers';
import { trimmed } from '@/core/json/record';
import { communityFollowCodes } from '@/core/network/api/community/community-follow-dto';
import {
  CommunityPostDto,
  communityPostMediaTypeCodes,
  communityPostStatusCodes,
  communityPostVisibilityCodes,
} from '@/core/network/api/community/community-post-dto';
import { parseIsoDateTime } from '@/core/time/parse-backend-date-time';
import type { CommunityPost } from './community-post';

export function encodeCommunityPost(post: CommunityPost): JsonObject {
  return {
    ...post,
    visibility: communityPostVisibilityCodes[post.visibility],
    status: communityPostStatusCodes[post.status],
    mediaList: post.mediaList.map((media) => ({
      ...media,
      mediaType: communityPostMediaTypeCodes[media.mediaType],
    })),
    createdAt: post.createdAt?.toISOString() ?? null,
    updatedAt: post.updatedAt?.toISOString() ?? null,
    authorFollowStatus: communityFollowCodes[post.authorFollowStatus],
  };
}

export const encodeCommunityPostList = (posts: readonly CommunityPost[]) => posts.map(encodeCommunityPost);

export function decodeCommunityPost(json: JsonObject): CommunityPost {
  return {
    ...CommunityPostDto.fromJson(json),
    content: trimmed(json.content),
    // The service's times without a zone are Beijing's, the device's are its own.
    createdAt: parseIsoDateTime(trimmed(json.createdAt)),
    updatedAt: parseIsoDateTime(trimmed(json.updatedAt)),
  };
}

/** Leaves out whatever is no post; what is no list is an empty one. */
export const decodeCommunityPostList = (json: unknown): readonly CommunityPost[] =>
  jsonAsMapList(json).map(decodeCommunityPost);
