/*
 * Lets somebody outside a device play its host and its network. Switches and faults are kept with
 * the device in the world, while the hub carries changes of switches and events to the pages that
 * are open. Faults from requests go through readFault, which fills in what was left out. A reset
 * restores the world and then tells open pages about the switches that went with it.
 */
import { JsonObjectReader } from '@/core/json/json-object-reader';
import { BusinessError } from '../../business-error';
import { type Family, get, post, put } from '../../endpoint';
import { cutLines } from '../../sockets/accept-sockets';
import { tellEvent, tellSwitch } from '../../sockets/device-hub';
import { devices, type Fault } from '../../world/people/devices';

/**
 * Typed as plain strings so that includes accepts any input, while satisfies still checks that the
 * entries are kinds of Fault. It doesn't notice a kind that is missing, so a new one has to be
 * added here too.
 */
const faultKinds: readonly string[] = [
  'slow',
  '503',
  'refused',
  'lost',
  'cut',
  'offline',
] satisfies Fault['kind'][];

/** What a person or a test does to a device from outside: its host's switches and events, and faults of its network. */
export const deviceTools: Family = {
  endpoints: [
    get('/dev/devices/:device/switches', 'anybody', ({ world, path }) =>
      Object.fromEntries(world.get(devices).of(path.device).switches),
    ),
    get('/dev/devices/:device/switches/:name', 'anybody', ({ world, path }) =>
      world.get(devices).of(path.device).switches.get(path.name),
    ),
    put('/dev/devices/:device/switches/:name', 'anybody', ({ world, hub, path, wholeBody }) => {
      const { switches } = world.get(devices).of(path.device);
      // Null removes the switch; false, 0 and other values are stored as they are. Pages are told
      // the same value, so null means gone to them as well.
      if (wholeBody === null) switches.delete(path.name);
      else switches.set(path.name, wholeBody);
      tellSwitch(hub, path.device, path.name, wholeBody);
    }),
    post('/dev/devices/:device/events', 'anybody', ({ hub, path, body }) => {
      const [channel, method] = [body.string('channel'), body.string('method')];
      if (!channel || !method) throw new BusinessError('400', 'An event has a channel and a method', 400);
      const heard = tellEvent(hub, path.device, { channel, method, arguments: body.value('arguments') });
      // The event isn't kept for later, so the sender learns that nobody was there to hear it.
      if (heard === 0) throw new BusinessError('404', `No page of device ${path.device} is open`, 404);
    }),

    get(
      '/dev/devices/:device/faults',
      'anybody',
      ({ world, path }) => world.get(devices).of(path.device).faults,
    ),
    /** The list that holds from now on. */
    put('/dev/devices/:device/faults', 'anybody', ({ world, hub, path, wholeBody }) => {
      if (!Array.isArray(wholeBody)) throw new BusinessError('400', 'Faults are a list', 400);
      const device = world.get(devices).of(path.device);
      // Object() makes an object even of null or a number, so that readFault can refuse it for its
      // kind. The new list is complete before it is assigned, so one bad fault leaves the old list
      // in place.
      device.faults = wholeBody.map((fault) => readFault(new JsonObjectReader(Object(fault))));
      if (device.faults.some(({ kind }) => kind === 'offline')) cutLines(hub, path.device);
    }),
    /** One more, before the others. */
    post('/dev/devices/:device/faults', 'anybody', ({ world, path, body }) => {
      world.get(devices).of(path.device).faults.unshift(readFault(body));
    }),

    /** Puts the whole world back to how it was made; pages that are open learn that their switches are gone. */
    post('/dev/reset', 'anybody', ({ world, hub, storage }) => {
      // Fetched before the reset, because the names of the devices and their switches are needed
      // afterwards to tell the pages.
      const before = world.get(devices).all();
      world.reset();
      storage.clear();
      for (const [name, { switches }] of before)
        for (const key of switches.keys()) tellSwitch(hub, name, key, null);
    }),
  ],
};

/**
 * Only an unknown kind is refused; the other fields fall back. A server other than api or files
 * becomes null, a blank path becomes *, times 0 becomes null and oneIn 0 becomes 1.
 */
function readFault(fault: JsonObjectReader): Fault {
  const kind = fault.string('kind');
  if (!faultKinds.includes(kind))
    throw new BusinessError('400', `A fault is one of ${faultKinds.join(', ')}`, 400);
  const server = fault.string('server');
  return {
    kind: kind as Fault['kind'],
    path: fault.string('path') || '*',
    server: server === 'api' || server === 'files' ? server : null,
    ms: fault.intValue('ms'),
    times: fault.intValue('times') || null,
    oneIn: fault.intValue('oneIn') || 1,
  };
}
