/*
 * Checks that a drama link with an id resolves to the detail path and one without to the drama
 * home.
 */
import { testLinks } from '@/shared/navigation/test-links';
import { DramaRouteResolvers } from './route-resolvers';

testLinks(DramaRouteResolvers.register, [
  ['mv://drama/7', '/drama/detail/7'],
  ['mv://drama', '/drama'],
]);
