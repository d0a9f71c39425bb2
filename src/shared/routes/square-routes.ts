import { query, segment } from '@/router/route-fields';
import { beside, typedRoute } from '@/router/typed-route';
import type { Passed } from './passed-records';

/** The square is the tab at "/mall"; the shop's pages stand under "/mall_shop". */
export const SquareHomeRoute = typedRoute('/mall');
export const CommunityPostPublishRoute = typedRoute('/mall/post/publish');

export interface CommunityPostDetailExtra {
  /** The post as the list that opens it holds it: the page's first content. */
  readonly post: Passed<'CommunityPost'>;
  /** Names the list, so that the cover can fly from there. */
  readonly source: string;
}

export const CommunityPostDetailRoute = typedRoute(
  '/mall/post/detail/:postId',
  { postId: segment(), commentId: query('comment-id') },
  { extra: beside<CommunityPostDetailExtra>() },
);

/** What a new post starts with. */
export interface CommunityPostComposeExtra {
  readonly imageUrls: readonly string[];
  readonly title: string;
  readonly content: string;
}

/** The pages that compose a post close with true when it was published. */
const published = { result: beside<boolean>() };

export const CommunityPostComposeRoute = typedRoute(
  '/mall/post/compose',
  {},
  { ...published, extra: beside<CommunityPostComposeExtra>() },
);
export const CommunityWriteThoughtRoute = typedRoute('/mall/post/write-thought', {}, published);

export interface CommunityWriteThoughtTemplateArgs {
  readonly generationId: string;
}

export const CommunityWriteThoughtTemplateRoute = typedRoute(
  '/mall/post/write-thought/template',
  {},
  { ...published, extra: beside<CommunityWriteThoughtTemplateArgs>() },
);

/** A post that was shared as a link. */
export const CommunityPostWechatShareLinkRoute = typedRoute('/community/share/post/:postId', {
  postId: segment(),
});
/** A link to a post that names none. */
export const CommunityInvalidShareLinkRoute = typedRoute('/community/share/post');
