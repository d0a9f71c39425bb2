/*
 * Checks which page each user link opens, and that an id in the path wins over one in the query
 * while other parameters stay.
 */
import { testLinks } from '@/shared/navigation/test-links';
import { MineRouteResolvers } from './route-resolvers';

testLinks(MineRouteResolvers.register, [
  ['mv://user/10001?user-id=5&src=push', '/user-profile?user-id=10001&src=push'],
  ['mv://user/profile/10001', '/user-profile?user-id=10001'],
  ['mv://user/profile', '/user-profile'],
]);
