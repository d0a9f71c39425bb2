/** Players of the device refuse unencrypted films, but for those from the developer's own network. */
export function normalizeGiftEffectNativeNetworkUrl(url: string): string {
  if (url.startsWith('//')) return `https:${url}`;
  if (!URL.canParse(url)) return url;
  const { protocol, hostname } = new URL(url);
  return protocol === 'http:' && hostname && !isLocal(hostname) ? url.replace(/^http:/i, 'https:') : url;
}

function isLocal(host: string): boolean {
  if (host === 'localhost') return true;
  const [a = 0, b = 0] = /^\d+(\.\d+){3}$/.test(host) ? host.split('.').map(Number) : [];
  return a === 10 || a === 127 || (a === 172 && b >= 16 && b <= 31) || (a === 192 && b === 168);
}
