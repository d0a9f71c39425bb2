import { withQuery } from '@/router/location';

/** The part of an address that names the device; it belongs to the page and to no location. */
const DEVICE = 'device';

/** The location that the page's address stands for. */
export function locationOfAddress({ pathname, search }: { pathname: string; search: string }): string {
  const query = new URLSearchParams(search);
  query.delete(DEVICE);
  return withQuery(pathname, Object.fromEntries(query));
}

/** The address that stands for a location, on the device that the page is. */
export function addressOfLocation(location: string, search: string): string {
  const device = new URLSearchParams(search).get(DEVICE);
  // What begins otherwise leads nowhere in the app, but could name another host.
  const address = location.replace(/^[\s/\\]*/, '/');
  if (device === null) return address;
  return `${address}${address.includes('?') ? '&' : '?'}${DEVICE}=${encodeURIComponent(device)}`;
}
