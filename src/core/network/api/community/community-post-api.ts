/*
 * Lists, shows, publishes and deletes posts. The three lists share a reader and an empty answer,
 * and they build their paging with one helper; detail and delete share a body that holds just the
 * post's identifier.
 */
import { many } from '../../../json/record';
import type { MadeAgain } from '../call-number';
import { type ApiOf, post } from '../endpoint';
import {
  CommunityPostDeleteResultDto,
  CommunityPostDto,
  CommunityPostPublishResultDto,
  communityPostMediaTypeCodes,
  communityPostVisibilityCodes,
} from './community-post-dto';

interface Asked {
  readonly pageNo: number;
}

const posts = { changesNothing: true as const, read: many(CommunityPostDto), empty: () => [] };
const page = ({ pageNo }: Asked) => ({ pageNo, pageSize: 20 });
const onePost = { body: ({ postId }: { postId: string }) => ({ postId }), digits: ['postId'] };

export const communityPostRows = {
  pagePublicPosts: post('/p/community/post/public/page', { ...posts, body: page }),
  pageFollowingPosts: post('/p/community/post/following/page', { ...posts, body: page }),
  pageUserPosts: post('/p/community/post/user/page', {
    ...posts,
    // The rest holds the page number, to which page adds the size: author "7" on page 2 gives
    // authorId "7", pageNo 2, pageSize 20.
    body: ({ authorId, ...asked }: Asked & { authorId: string }) => ({ authorId, ...page(asked) }),
    digits: ['authorId'],
  }),
  fetchPostDetail: post('/p/community/post/detail', {
    ...onePost,
    changesNothing: true,
    read: CommunityPostDto.fromJson,
  }),
  /** Everybody may see it. */
  publishPost: post('/p/community/post/publish', {
    happensOnce: true,
    // The index becomes the sort value, so the order of imageUrls is the order of the pictures:
    // ['a', 'b'] gets 0 and 1.
    body: ({ content, imageUrls }: MadeAgain & { content: string; imageUrls: readonly string[] }) => ({
      content: content.trim(),
      visibility: communityPostVisibilityCodes.public,
      mediaList: imageUrls.map((url, sort) => ({ mediaType: communityPostMediaTypeCodes.image, url, sort })),
    }),
    read: CommunityPostPublishResultDto.fromJson,
  }),
  deletePost: post('/p/community/post/delete', {
    ...onePost,
    sameWhenAskedAgain: true,
    read: CommunityPostDeleteResultDto.fromJson,
  }),
};

export type CommunityPostApi = ApiOf<typeof communityPostRows>;
