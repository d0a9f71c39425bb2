/*
 * Makes the WebSocket endpoints for pushing and pulling streams, which hand the socket and its
 * full address to `streams`.
 */
import { pathOf } from '../media/stream-addresses';
import type { SocketEndpoint } from './socket-endpoint';

const mediaLine = (way: 'push' | 'pull'): SocketEndpoint => ({
  socketPath: pathOf(way),
  open: ({ socket }, { streams }, url) => streams.accept(socket, url.href),
});

export const pushLine = mediaLine('push');
export const pullLine = mediaLine('pull');
