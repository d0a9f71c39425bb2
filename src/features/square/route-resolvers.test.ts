/*
 * Checks that a post link keeps its other query parameters but loses a postId among them.
 */
import { testLinks } from '@/shared/navigation/test-links';
import { CommunityRouteResolvers } from './route-resolvers';

testLinks(CommunityRouteResolvers.register, [
  ['mv://community/post/99?from=wechat', '/community/share/post/99?from=wechat'],
  ['mv://community/share/post/99?postId=5', '/community/share/post/99'],
]);
