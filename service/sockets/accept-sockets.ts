import type { Server } from 'node:http';
import { type WebSocket, WebSocketServer } from 'ws';
import { addressesSeenAt, isOwnOrigin } from '../addresses';
import { deviceOf } from '../http/device-of';
import { isTool, meetFaults } from '../http/faults';
import type { Service } from '../service';
import { devices } from '../world/people/devices';
import { Connection, type Hub } from './hub';
import type { SocketEndpoint } from './socket-endpoint';

/** Opens the API's WebSocket addresses on its server, and answers how to close them all. */
export function acceptSockets(
  server: Server,
  service: Service,
  endpoints: readonly SocketEndpoint[],
): () => void {
  const acceptor = new WebSocketServer({ noServer: true });

  server.on('upgrade', async (request, raw, head) => {
    raw.on('error', () => raw.destroy());
    const refuse = (status: string) => raw.end(`HTTP/1.1 ${status}\r\nContent-Length: 0\r\n\r\n`);
    const address = `http://${request.headers.host}${request.url}`;
    if (!URL.canParse(address)) return refuse('400 Bad Request');
    const url = new URL(address);
    const endpoint = endpoints.find(({ socketPath }) => socketPath === url.pathname);
    if (!endpoint) return refuse('501 Not Implemented');
    if (!isOwnOrigin(request.headers.origin, addressesSeenAt(address, service.port)))
      return refuse('403 Forbidden');
    const device = deviceOf(address, request.headers.referer);
    const end = isTool(url.pathname)
      ? 'none'
      : await meetFaults(service.world.get(devices), device, 'api', url.pathname);
    if (end === '503') return refuse('503 Service Unavailable');
    if (end !== 'none') return raw.destroy();
    acceptor.handleUpgrade(request, raw, head, (socket: WebSocket) => {
      const connection = new Connection(socket, device);
      socket.once('close', () => service.hub.leaveAll(connection));
      // A frame that makes no sense ends this line and nothing else.
      socket.on('error', () => socket.terminate());
      if (!isTool(url.pathname)) service.hub.join(linesOf(device), connection);
      endpoint.open(connection, service, url);
    });
  });

  return () => {
    for (const socket of acceptor.clients) socket.terminate();
  };
}

const linesOf = (device: string) => `lines:${device}`;

/** Whether the device is in reach: its messaging or a picture keeps a connection open. */
export const isConnected = (hub: Hub, device: string): boolean => hub.members(linesOf(device)).length > 0;

/** What a lost network does to the device's open connections. */
export function cutLines(hub: Hub, device: string): void {
  for (const { socket } of hub.members(linesOf(device))) socket.terminate();
}
