/*
 * Declares the drama locations, whose ids are parts of the path: `/drama/detail/7/play/3` leads to
 * episode 3 of drama 7.
 */
import { query, segment } from '@/router/route-fields';
import { typedRoute } from '@/router/typed-route';

export const DramaHomeRoute = typedRoute('/drama');
export const DramaDetailRoute = typedRoute('/drama/detail/:dramaId', { dramaId: segment() });

/** `resume` "1" goes on where the viewer stopped. */
export const DramaPlayerRoute = typedRoute('/drama/detail/:dramaId/play/:episodeId', {
  dramaId: segment(),
  episodeId: segment(),
  resume: query('resume'),
});
