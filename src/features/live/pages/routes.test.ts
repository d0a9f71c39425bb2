/*
 * Checks which live paths open a page and which are refused.
 */
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

// An escaped slash stays inside the room id. The refused %E0%A4%A breaks off within an escape and
// can't be decoded.
testRoutes(routes, {
  plain: [
    '/live',
    '/live/audience-anchor-banned',
    '/live/room-supervisor-settings',
    '/live/room-blacklist-settings',
  ],
  opens: [['/live/room/a%2Fb', '/live/room/:roomId', { roomId: 'a/b' }]],
  refuses: ['/live/room', '/live/room/', '/live/room/%E0%A4%A'],
});
