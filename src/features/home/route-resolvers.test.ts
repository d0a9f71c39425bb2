/*
 * Checks that the links of the home feature turn into the expected routes.
 */
import { testLinks } from '@/shared/navigation/test-links';
import { HomeRouteResolvers } from './route-resolvers';

testLinks(HomeRouteResolvers.register, [
  ['mv://search?keyword=a+b', '/search?keyword=a+b'],
  ['mv://banner-activity/3', '/sys/rich-text?title=Event+details&config-key='],
]);
