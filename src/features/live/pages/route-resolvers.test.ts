/*
 * Checks that live links lead to the right paths, whatever their case, and keep their query.
 */
import { testLinks } from '@/shared/navigation/test-links';
import { LiveRouteResolvers } from './route-resolvers';

testLinks(LiveRouteResolvers.register, [
  ['mv://live/123', '/live/room/123'],
  ['MV://Live/room/123?from=push', '/live/room/123?from=push'],
  ['mv://live', '/live'],
]);
