import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';

/** The address at which a film can be played: never in the clear, unless it lies in the own network. */
export function playableVideoUrl(url: string): string {
  const address = resolveImageUrl(url).trim();
  if (address.startsWith('//')) return `https:${address}`;
  if (!URL.canParse(address)) return address;
  const { protocol, hostname } = new URL(address);
  return protocol === 'http:' && hostname && !isLocalCleartextHost(hostname)
    ? address.replace(/^http:/i, 'https:')
    : address;
}

function isLocalCleartextHost(host: string): boolean {
  if (/^(localhost|127\.0\.0\.1)$/i.test(host)) return true;
  const parts = host.split('.').map(Number);
  if (parts.length !== 4 || !parts.every((part) => Number.isInteger(part) && part >= 0 && part <= 255))
    return false;
  const [first = 0, second = 0] = parts;
  return (
    first === 10 ||
    first === 127 ||
    (first === 172 && second >= 16 && second <= 31) ||
    (first === 192 && second === 168)
  );
}
