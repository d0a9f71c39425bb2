import type { FileStorage } from './files/file-storage';
import type { Streams } from './media/streams';
import type { Hub } from './sockets/hub';
import type { World } from './world/world';

/** What every part of the running service can reach. */
export interface Service {
  /** The page's port; the API has the next one, the files the one after. */
  port: number;
  world: World;
  hub: Hub;
  storage: FileStorage;
  /** Pictures and sound from phone to phone. */
  streams: Streams;
}
