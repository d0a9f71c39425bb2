import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
import { DramaDetailRoute, DramaHomeRoute, DramaPlayerRoute } from '@/shared/routes/drama-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(DramaHomeRoute, placeholder('短剧', 'Drama')),
  pageRoute(DramaDetailRoute, placeholder('短剧详情', 'Drama details')),
  pageRoute(DramaPlayerRoute, placeholder('短剧播放', 'Drama player')),
];
