/**
 * One browser can be several devices at once: `?device=b` in the page's address names the one that this page is.
 * Whatever a device keeps (preferences, secrets, databases, files, sessions) stands under a name of its own, so that
 * two frames side by side never see each other's. The name itself lives in the address alone: storage is shared.
 */
const DEFAULT_DEVICE = 'a';

/** Read once: a page that rewrites its address stays the device that it was. */
const current = deviceIdOf(globalThis.location?.search ?? '');

export function deviceId(): string {
  return current;
}

export function deviceIdOf(search: string): string {
  const named = new URLSearchParams(search).get('device') ?? '';
  return /^[a-z0-9-]{1,32}$/.test(named) ? named : DEFAULT_DEVICE;
}

/** This device's name for something stored: good for keys, databases and files alike. */
export function nameOnDevice(name: string, device = current): string {
  return `morvane.${device}.${name}`;
}
