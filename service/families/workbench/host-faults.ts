/*
 * Keeps for each device a list of host calls that are to fail, with the outcome of each, under one
 * switch of that device. A change replaces the whole list in the world and then tells it to the
 * device through the hub, so that both go by the same list.
 */
import type { CallFault } from '@/host/browser/meet-fault';
import { type Call, type Family, get, post } from '../../endpoint';
import { tellSwitch } from '../../sockets/device-hub';
import { devices } from '../../world/people/devices';

const SWITCH = 'host.faults';
type ForDevice = Call<unknown, '/dev/devices/:device/host-faults'>;

const faultsOf = ({ world, path }: ForDevice) =>
  (world.get(devices).of(path.device).switches.get(SWITCH) ?? []) as readonly CallFault[];

function set(call: ForDevice, faults: readonly CallFault[]): void {
  const { world, hub, path } = call;
  world.get(devices).of(path.device).switches.set(SWITCH, faults);
  tellSwitch(hub, path.device, SWITCH, faults);
}

/** Calls of a phone's host that go wrong. */
export const hostFaults: Family = {
  endpoints: [
    get('/dev/devices/:device/host-faults', 'anybody', faultsOf),
    /** In place of what was said of the same call. */
    post('/dev/devices/:device/host-faults', 'anybody', (call) => {
      const fault = { call: call.body.string('call'), outcome: call.body.string('outcome') } as CallFault;
      // A new fault comes first and drops an older one of the same call: with A and B kept,
      // posting B gives B, A.
      set(call, [fault, ...faultsOf(call).filter((other) => other.call !== fault.call)]);
    }),
    post('/dev/devices/:device/host-faults/end', 'anybody', (call) => set(call, [])),
  ],
};
