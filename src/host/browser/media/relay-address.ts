import { deviceId } from '@/core/storage/device-id';
import type { DeviceSwitches } from '../device-switches';

/** The service tells phones apart by the address they call, and somebody at the workbench may want an old one. */
export function relayAddress(address: string, switches: DeviceSwitches): string {
  const url = new URL(address);
  url.searchParams.set('device', deviceId());
  if (switches.get<string>('media.signature', '') === 'outdated') url.searchParams.set('txTime', '1');
  return url.href;
}
