import { devices } from '../world/people/devices';
import type { Hub } from './hub';
import type { SocketEndpoint } from './socket-endpoint';

const channelOf = (device: string) => `device:${device}`;

/** Where the host stand-in in the browser learns what the person holding the device does with it. */
export const deviceHub: SocketEndpoint = {
  socketPath: '/dev/hub',
  open(connection, { hub, world }) {
    hub.join(channelOf(connection.device), connection);
    for (const [name, value] of world.get(devices).of(connection.device).switches)
      connection.send({ kind: 'switch', name, value });
  },
};

/** Null puts the switch back to what the stand-in takes by itself. */
export function tellSwitch(hub: Hub, device: string, name: string, value: unknown): void {
  hub.publish(channelOf(device), { kind: 'switch', name, value });
}

/** An event as the host would send it. Answers how many pages of the device heard it. */
export function tellEvent(
  hub: Hub,
  device: string,
  event: { channel: string; method: string; arguments: unknown },
): number {
  return hub.publish(channelOf(device), { kind: 'event', ...event });
}
