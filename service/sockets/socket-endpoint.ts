import type { Service } from '../service';
import type { Connection } from './hub';

/** A WebSocket address of the API. A file in this folder that exports a value of this type is found by itself. */
export interface SocketEndpoint {
  socketPath: string;
  /** `url` is the address as the caller knows it. */
  open(connection: Connection, service: Service, url: URL): void;
}
