import type { Service } from '../service';
import type { Connection } from './hub';

/** A WebSocket address of the API. A file in this folder that exports a value of this type is found by itself. */
export interface SocketEndpoint {
  socketPath: string;
  open(connection: Connection, service: Service): void;
}
