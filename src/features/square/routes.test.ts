/*
 * Checks which square paths open without parameters and what the others yield: an encoded slash in
 * an id is decoded, and comment-id arrives as commentId.
 */
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

testRoutes(routes, {
  plain: [
    '/mall',
    '/mall/post/publish',
    '/mall/post/compose',
    '/mall/post/write-thought',
    '/mall/post/write-thought/template',
  ],
  opens: [
    ['/community/share/post/5?from=wechat', '/community/share/post/:postId', { postId: '5' }],
    ['/community/share/post', '/community/share/post', {}],
    ['/mall/post/detail/a%2Fb?comment-id=7', '/mall/post/detail/:postId', { postId: 'a/b', commentId: '7' }],
  ],
});
