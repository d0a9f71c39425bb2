/*
 * Tries the device hub from outside, over HTTP and real WebSockets to a started service. `dev`
 * changes switches and sends events; `listen` answers an array that goes on filling as messages
 * arrive, which is why the tests poll it. All tests share one service, so each uses device names
 * of its own.
 */
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { WebSocket } from 'ws';
import { type RunningService, startService } from '../start-service';

let service: RunningService;
beforeAll(async () => {
  service = await startService({ port: 0, app: null });
});
afterAll(() => service.stop());

const dev = (path: string, method: string, body?: unknown) =>
  fetch(`${service.addresses.api}/dev/${path}`, { method, body: JSON.stringify(body) });

/** A page of the device that notes what it hears. */
async function listen(device: string): Promise<unknown[]> {
  const heard: unknown[] = [];
  // Only the first `http` is replaced, which is the scheme.
  const socket = new WebSocket(`${service.addresses.api.replace('http', 'ws')}/dev/hub?device=${device}`);
  // Set before the wait for `open`, because the switches are sent as soon as the line stands and
  // could otherwise be missed.
  socket.on('message', (data) => heard.push(JSON.parse(String(data))));
  await new Promise((resolve) => socket.once('open', resolve));
  return heard;
}

const payment = (value: unknown) => ({ kind: 'switch', name: 'payment.answer', value });

describe('The device hub', () => {
  it('tells a device all of its switches, each change, and that they are gone', async () => {
    // Nobody listens yet, so `a` can learn of this only from what is sent on opening.
    await dev('devices/a/switches/payment.answer', 'PUT', 'cancelled');
    const a = await listen('a');
    const b = await listen('b');
    await expect.poll(() => a).toEqual([payment('cancelled')]);

    await dev('devices/a/switches/payment.answer', 'PUT', 'paid');
    expect(await (await dev('devices/a/switches', 'GET')).json()).toEqual({ 'payment.answer': 'paid' });
    await dev('reset', 'POST');
    await expect.poll(() => a).toEqual([payment('cancelled'), payment('paid'), payment(null)]);
    // Looked at last, when `a` has heard all three messages.
    expect(b).toEqual([]);
  });

  it('passes an event on, and says so when there is no page to hear it', async () => {
    const event = { channel: 'morvane/navigation_deep_link', method: 'onLink', arguments: 'mv://live/7' };
    const heard = await listen('c');
    expect((await dev('devices/c/events', 'POST', event)).status).toBe(200);
    await expect.poll(() => heard).toEqual([{ kind: 'event', ...event }]);
    expect((await dev('devices/nobody/events', 'POST', event)).status).toBe(404);
  });

  it('doesn’t speak to foreign pages', async () => {
    const socket = new WebSocket(`${service.addresses.api.replace('http', 'ws')}/dev/hub`, {
      origin: 'http://elsewhere.example',
    });
    // `ws` reports a refused upgrade as an `error` whose text holds the HTTP status.
    await expect(new Promise((_, reject) => socket.once('error', reject))).rejects.toThrow('403');
  });
});
