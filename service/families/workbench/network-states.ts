import { isDeepStrictEqual } from 'node:util';
import { BusinessError } from '../../business-error';
import { type Family, get, put } from '../../endpoint';
import { cutLines } from '../../sockets/accept-sockets';
import { tellSwitch } from '../../sockets/device-hub';
import { always, devices, type Fault } from '../../world/people/devices';

const CONNECTION = 'network.connection';

interface NetworkState {
  readonly faults: readonly Fault[];
  /** What the device's host says of its connection; null for Wi-Fi. */
  readonly connection: 'mobile' | 'none' | null;
}

/** The states that the app tells apart, each as the faults and the connection that bring it about. */
const states: Readonly<Record<string, NetworkState>> = {
  connected: { faults: [], connection: null },
  weakConnection: { faults: [always('slow', null, 20_000)], connection: 'mobile' },
  serviceUnavailable: { faults: [always('503', 'api')], connection: null },
  restricted: { faults: [always('offline')], connection: null },
  deviceOffline: { faults: [always('offline')], connection: 'none' },
};

/** One switch for the whole network of a device, for a person who wants to see what the app makes of it. */
export const networkStates: Family = {
  endpoints: [
    get('/dev/devices/:device/network-state', 'anybody', ({ world, path }) => {
      const { faults, switches } = world.get(devices).of(path.device);
      const now = { faults, connection: switches.get(CONNECTION) ?? null };
      return Object.keys(states).find((name) => isDeepStrictEqual(states[name], now)) ?? null;
    }),
    put('/dev/devices/:device/network-state', 'anybody', ({ world, hub, path, wholeBody }) => {
      const state = states[String(wholeBody)];
      if (!state) throw new BusinessError('400', `A state is one of ${Object.keys(states).join(', ')}`, 400);
      const device = world.get(devices).of(path.device);
      device.faults = structuredClone([...state.faults]);
      if (state.connection) device.switches.set(CONNECTION, state.connection);
      else device.switches.delete(CONNECTION);
      tellSwitch(hub, path.device, CONNECTION, state.connection);
      if (state.faults.some(({ kind }) => kind === 'offline')) cutLines(hub, path.device);
    }),
  ],
};
