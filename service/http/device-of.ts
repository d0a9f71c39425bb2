import { deviceIdOf } from '@/core/storage/device-id';

/**
 * Which device a call comes from: its own `?device=`, or that of the page which it was made from. The page is served
 * with a referrer policy that sends its whole address, so this holds for every call, picture and clip of a browser,
 * and the app's own code has nothing to add that it wouldn't send to the real service.
 */
export function deviceOf(address: string, referrer: string | undefined): string {
  const naming = [address, referrer ?? ''].find(
    (source) => URL.canParse(source) && new URL(source).searchParams.has('device'),
  );
  return deviceIdOf(naming ? new URL(naming).search : '');
}
