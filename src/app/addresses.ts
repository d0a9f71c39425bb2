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
  if (device === null) return location;
  return `${location}${location.includes('?') ? '&' : '?'}${DEVICE}=${encodeURIComponent(device)}`;
}
