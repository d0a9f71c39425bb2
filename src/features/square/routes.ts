/*
 * Lists the pages of the square feature and pairs each route with a function that imports its page
 * on demand. The list itself loads no page; only the frame of the post detail page is imported
 * directly, so it doesn't have to wait for that page's code.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import {
  CommunityInvalidShareLinkRoute,
  CommunityPostComposeRoute,
  CommunityPostDetailRoute,
  CommunityPostPublishRoute,
  CommunityPostWechatShareLinkRoute,
  CommunityWriteThoughtRoute,
  CommunityWriteThoughtTemplateRoute,
  SquareHomeRoute,
} from '@/shared/routes/square-routes';
import { PostPageFrame } from './presentation/post/post-page-frame';

/**
 * One loader serves both share link routes. The route for an invalid link is built without a
 * postId, so the page must cope with there being none.
 */
const sharedPost = () =>
  import('./presentation/post/post-share-link-page').then((file) => file.PostShareLinkPage);

/**
 * Each loader resolves to the component itself, not to its module, which is why every import picks
 * out the named export.
 */
export const routes: readonly PageRoute[] = [
  pageRoute(
    SquareHomeRoute,
    () => import('./presentation/feed/square-page').then((file) => file.SquarePage),
    { tab: 1 },
  ),
  pageRoute(
    CommunityPostDetailRoute,
    () =>
      import('./presentation/post/community-post-detail-page').then((file) => file.CommunityPostDetailPage),
    { motion: 'still', frame: PostPageFrame },
  ),
  pageRoute(CommunityPostWechatShareLinkRoute, sharedPost),
  pageRoute(CommunityInvalidShareLinkRoute, sharedPost),
  pageRoute(CommunityPostPublishRoute, () =>
    import('./presentation/publish/community-post-publish-page').then(
      (file) => file.CommunityPostPublishPage,
    ),
  ),
  pageRoute(CommunityPostComposeRoute, () =>
    import('./presentation/compose/community-post-compose-page').then(
      (file) => file.CommunityPostComposePage,
    ),
  ),
  pageRoute(CommunityWriteThoughtRoute, () =>
    import('./presentation/thought/community-write-thought-page').then(
      (file) => file.CommunityWriteThoughtPage,
    ),
  ),
  pageRoute(CommunityWriteThoughtTemplateRoute, () =>
    import('./presentation/thought/community-write-thought-template-page').then(
      (file) => file.CommunityWriteThoughtTemplatePage,
    ),
  ),
];
