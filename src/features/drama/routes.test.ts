/*
 * Checks which paths the drama routes open, with which params, query values among them, and that a
 * play path without an episode is refused.
 */
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

testRoutes(routes, {
  plain: ['/drama'],
  opens: [
    ['/drama/detail/7', '/drama/detail/:dramaId', { dramaId: '7' }],
    [
      '/drama/detail/7/play/3?resume=1',
      '/drama/detail/:dramaId/play/:episodeId',
      { dramaId: '7', episodeId: '3', resume: '1' },
    ],
  ],
  refuses: ['/drama/detail/7/play'],
});
