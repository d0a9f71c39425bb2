/** The keys of a query that say who may watch and until when. */
const credentialKeys: readonly string[] = ['txSecret', 'txTime', 'auth_key'];

/**
 * The address of a live stream. Two are the same source when they differ in their credentials alone: a renewed address
 * doesn't interrupt who watches.
 */
export class LivePlaybackSource {
  readonly url: string;
  readonly mediaIdentity: string;

  constructor(url: string) {
    this.url = url.trim();
    this.mediaIdentity = mediaIdentityOf(this.url);
  }

  equals(other: LivePlaybackSource | null): boolean {
    return this.mediaIdentity === other?.mediaIdentity;
  }
}

export const isSameSource = (one: string, other: string): boolean =>
  new LivePlaybackSource(one).equals(new LivePlaybackSource(other));

/** Whatever looks odd counts whole, so that no foreign stream is ever taken for this one. */
function mediaIdentityOf(url: string): string {
  if (!URL.canParse(url) || !new URL(url).host) return url;
  const [, start, query, fragment] = /^([^?#]*)\?([^#]*)(#.*)?$/.exec(url) ?? [];
  if (start === undefined || query === undefined) return url;
  const seen = new Set<string>();
  const kept: string[] = [];
  for (const item of query.split('&')) {
    const [raw = ''] = item.split('=', 1);
    const key = decoded(raw);
    if (key === null) return url;
    const credential = credentialKeys.find((name) => name.toLowerCase() === key.toLowerCase());
    if (!credential) {
      kept.push(item);
      continue;
    }
    if (raw !== credential || !item.includes('=') || seen.has(credential)) return url;
    seen.add(credential);
  }
  return `${start}?${kept.join('&')}${fragment ?? ''}`;
}

function decoded(text: string): string | null {
  try {
    return decodeURIComponent(text);
  } catch {
    return null;
  }
}
