import type { HttpBindings } from '@hono/node-server';
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import type { MiddlewareHandler } from 'hono';
import { sleep } from '@/core/async/sleep';
import type { Service } from '../service';
import { type Devices, devices, type Fault } from '../world/people/devices';
import { deviceOf } from './device-of';

/** Lets each call meet the faults that are set for its device. Tools for development are spared. */
export function faults(
  service: Service,
  server: 'api' | 'files',
): MiddlewareHandler<{ Bindings: HttpBindings }> {
  return async (context, next) => {
    const { method, path, url } = context.req;
    // A browser asks for permission first; that is no call of its own.
    if (method === 'OPTIONS' || isTool(path)) return next();
    const device = deviceOf(url, context.req.header('referer'));
    const end = await meetFaults(service.world.get(devices), device, server, path);
    if (end === 'none') return next();
    if (end === '503') return context.text('Service Unavailable', 503);
    if (end === 'lost' || end === 'cut') await next();
    const { socket } = context.env.incoming;
    // A browser silently repeats a call whose reused connection closes without a byte, and would use up two faults for
    // one call. After a line that makes no sense it gives up.
    if (end === 'cut') socket.destroy();
    else socket.end('-\r\n\r\n');
    // Taken away first, or the lost answer's headers would be copied.
    context.res = undefined;
    context.res = RESPONSE_ALREADY_SENT;
  };
}

export const isTool = (path: string): boolean => path.startsWith('/dev/') || path.startsWith('/workbench');

/** Waits as long as the device's faults want, and tells how the call ends because of them. */
export async function meetFaults(
  all: Devices,
  name: string,
  server: 'api' | 'files',
  path: string,
): Promise<'none' | '503' | 'lost' | 'cut' | 'closed'> {
  const device = all.of(name);
  for (const fault of device.faults.filter((fault) => meets(fault, server, path) && all.strikes(fault))) {
    if (fault.times !== null && --fault.times === 0)
      device.faults = device.faults.filter((other) => other !== fault);
    if (fault.kind === 'slow') await sleep(fault.ms);
    else return fault.kind === 'refused' || fault.kind === 'offline' ? 'closed' : fault.kind;
  }
  return 'none';
}

function meets(fault: Fault, server: 'api' | 'files', path: string): boolean {
  if (fault.kind === 'offline') return true;
  if (fault.server !== null && fault.server !== server) return false;
  const pieces = fault.path.split('*').map((piece) => piece.replace(/[^\w/]/g, '\\$&'));
  return new RegExp(`^${pieces.join('.*')}$`).test(path);
}
