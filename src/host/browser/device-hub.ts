import { type Cancel, clock } from '@/core/async/clock';
import { Env } from '@/core/config/env';
import { deviceId } from '@/core/storage/device-id';
import type { HearHost } from '../host-bridge';
import { readWireMessage } from '../wire-message';
import type { DeviceSwitches } from './device-switches';

/** The hub sends all switches right after connecting; this long after it they have come. */
const SETTLE_MS = 100;
const FIRST_RETRY_MS = 1000;
const LAST_RETRY_MS = 8000;

/** Only the development environment has a local service. */
export function deviceHubAddress(): string | null {
  const { environment, baseUrl } = Env.instance;
  if (environment !== 'dev') return null;
  const address = new URL(`/dev/hub?device=${deviceId()}`, baseUrl);
  address.protocol = address.protocol.replace('http', 'ws');
  return address.href;
}

/**
 * The line to the local service, over which a person at the workbench sets this device's switches and plays its host's
 * events. It comes back by itself when the service does, and nobody waits for it.
 */
export function joinDeviceHub(address: string, switches: DeviceSwitches, hear: HearHost): void {
  let retryIn = FIRST_RETRY_MS;

  const connect = () => {
    let settle: Cancel = () => {};
    const socket = new WebSocket(address);
    socket.onopen = () => {
      retryIn = FIRST_RETRY_MS;
      switches.beginRefresh();
      settle = clock.after(SETTLE_MS, () => switches.endRefresh());
    };
    socket.onmessage = ({ data }) => {
      const message = readWireMessage(data);
      if (message.kind === 'switch') switches.set(String(message.name), message.value);
      if (message.kind === 'event') {
        hear(String(message.channel), String(message.method), message.arguments ?? null);
      }
    };
    socket.onclose = () => {
      settle();
      switches.endRefresh();
      clock.after(retryIn, connect);
      retryIn = Math.min(retryIn * 2, LAST_RETRY_MS);
    };
  };
  connect();
}
