/*
 * Tries the share routes on sample addresses: which pattern takes each, with what parameters, and
 * one that fits none.
 */
import { testRoutes } from '../navigation/test-routes';
import { routes } from './routes';

testRoutes(routes, {
  opens: [
    ['/share/live/room/7?from=x', '/share/*', {}],
    ['/wechat/share/live/88', '/wechat/share/live/:roomId', { roomId: '88' }],
    ['/wechat/share/post/5', '/wechat/share/post/:postId', { postId: '5' }],
  ],
  refuses: ['/share'],
});
