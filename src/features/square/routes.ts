import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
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

const sharedPost = () =>
  import('./presentation/post/post-share-link-page').then((file) => file.PostShareLinkPage);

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
  pageRoute(CommunityPostPublishRoute, placeholder('发布', 'Publish')),
  pageRoute(CommunityPostComposeRoute, placeholder('发布图文', 'New post')),
  pageRoute(CommunityWriteThoughtRoute, placeholder('写想法', 'Write a thought')),
  pageRoute(CommunityWriteThoughtTemplateRoute, placeholder('选择模板', 'Choose a template')),
];
