import { createServer, type Server } from 'node:http';
import { isIPv6 } from 'node:net';
import { getRequestListener } from '@hono/node-server';
import type { Cancel } from '@/core/async/clock';
import { type Addresses, addressesSeenAt } from './addresses';
import type { Family } from './endpoint';
import { FileStorage } from './files/file-storage';
import { filesApp } from './files/files-app';
import { foundIn, hasMembers } from './found-in';
import { apiApp } from './http/api-app';
import { Streams } from './media/streams';
import { pageApp } from './page/page-app';
import type { Picture } from './pictures/picture';
import type { Running } from './running/running';
import type { Service } from './service';
import { acceptSockets } from './sockets/accept-sockets';
import { Hub } from './sockets/hub';
import type { SocketEndpoint } from './sockets/socket-endpoint';
import { workbenchApp } from './workbench/workbench-app';
import { World, type WorldPart } from './world/world';

export interface ServiceOptions {
  /** The page's port; the API and the files take the next two. 0 finds three that are free. */
  port: number;
  host?: string;
  /** The folder of the built app; null when somebody else serves the page. */
  app: string | null;
  /** The moment at which the world stands as it was made; now, if nothing is said. */
  birth?: number;
  /** Whether people chat, give and come and go by themselves, as they do for whoever tries the app. */
  isLively?: boolean;
  /** More than what the folders hold, for tests. */
  families?: readonly Family[];
  sockets?: readonly SocketEndpoint[];
}

export interface RunningService extends Service {
  addresses: Addresses;
  stop(): Promise<void>;
}

/** Starts the whole service and answers once it can be called. */
export async function startService(options: ServiceOptions): Promise<RunningService> {
  const { host = 'localhost', app } = options;
  const [worldParts, families, pictures, sockets, running] = await Promise.all([
    foundIn(new URL('./world/', import.meta.url), hasMembers<WorldPart>('name', 'make')),
    foundIn(new URL('./families/', import.meta.url), hasMembers<Family>('endpoints')),
    foundIn(new URL('./pictures/', import.meta.url), hasMembers<Picture>('themes', 'draw')),
    foundIn(new URL('./sockets/', import.meta.url), hasMembers<SocketEndpoint>('socketPath', 'open')),
    foundIn(new URL('./running/', import.meta.url), hasMembers<Running>('begin')),
  ]);
  const service: Service = {
    port: options.port,
    world: new World(options.birth, worldParts, options.isLively),
    hub: new Hub(),
    storage: new FileStorage(),
    streams: new Streams(),
  };
  const servers = [createServer(kept), createServer(kept), createServer(kept)] as const;
  const [page, api, files] = servers;
  const closeSockets = acceptSockets(api, service, [...sockets, ...(options.sockets ?? [])]);
  const ends: Cancel[] = [];
  const stop = async () => {
    for (const end of ends) end();
    closeSockets();
    await Promise.all(servers.map(close));
    service.storage.close();
  };

  try {
    if (app !== null) page.on('request', getRequestListener(pageApp(app, service).fetch));
    const answers = apiApp(service, [...families, ...(options.families ?? [])]);
    api.on('request', getRequestListener(answers.route('/', workbenchApp(service)).fetch));
    files.on('request', getRequestListener(filesApp(service, pictures).fetch));
    service.port = await listen(app === null ? [null, api, files] : servers, options.port, host);
    ends.push(...running.map((one) => service.world.run(() => one.begin(service))));
  } catch (error) {
    await stop();
    throw error;
  }
  return { ...service, addresses: addressesSeenAt(`http://${nameOf(host)}`, service.port), stop };
}

/** A line that closes just when a request comes loses it, so lines stay longer than a busy machine pauses. */
const kept = { keepAliveTimeout: 120_000 };

/** The host as it stands in an address. One that means every way in is reached from here as localhost. */
function nameOf(host: string): string {
  if (host === '0.0.0.0' || host === '::') return 'localhost';
  return isIPv6(host) ? `[${host}]` : host;
}

export class PortTaken extends Error {
  constructor(readonly port: number) {
    super(`Port ${port} is taken`);
  }
}

/** Opens the servers on neighbouring ports, the first on `port`, and answers that port. */
async function listen(servers: readonly (Server | null)[], port: number, host: string): Promise<number> {
  const first = port || 10_000 + Math.floor(Math.random() * 20_000);
  try {
    for (const [at, server] of servers.entries()) if (server) await open(server, first + at, host);
    return first;
  } catch (error) {
    await Promise.all(servers.map((server) => server && close(server)));
    if (port || !(error instanceof PortTaken)) throw error;
    return listen(servers, port, host);
  }
}

function open(server: Server, port: number, host: string): Promise<void> {
  return new Promise((resolve, reject) => {
    const failed = (error: NodeJS.ErrnoException) =>
      reject(error.code === 'EADDRINUSE' ? new PortTaken(port) : error);
    server.once('error', failed).listen(port, host, () => {
      server.off('error', failed);
      resolve();
    });
  });
}

function close(server: Server): Promise<void> {
  return new Promise((resolve) => {
    server.close(() => resolve());
    server.closeAllConnections();
  });
}
