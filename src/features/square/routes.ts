import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
import {
  CommunityPostComposeRoute,
  CommunityPostDetailRoute,
  CommunityPostPublishRoute,
  CommunityPostWechatShareLinkRoute,
  CommunityWriteThoughtRoute,
  CommunityWriteThoughtTemplateRoute,
  SquareHomeRoute,
} from '@/shared/routes/square-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(SquareHomeRoute, placeholder('广场', 'Square'), { tab: 1 }),
  pageRoute(CommunityPostDetailRoute, placeholder('帖子详情', 'Post'), { motion: 'fade' }),
  pageRoute(CommunityPostWechatShareLinkRoute, placeholder('分享的帖子', 'Shared post')),
  pageRoute(CommunityPostPublishRoute, placeholder('发布', 'Publish')),
  pageRoute(CommunityPostComposeRoute, placeholder('发布图文', 'New post')),
  pageRoute(CommunityWriteThoughtRoute, placeholder('写想法', 'Write a thought')),
  pageRoute(CommunityWriteThoughtTemplateRoute, placeholder('选择模板', 'Choose a template')),
];
