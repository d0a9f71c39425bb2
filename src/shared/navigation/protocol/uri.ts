/**
 * Addresses of any scheme, taken apart. The platform's own `URL` reads addresses that aren't for the web differently
 * from one web view to the next.
 */
export interface Uri {
  /** As it was written. */
  readonly text: string;
  /** In small letters; empty for an address without one. */
  readonly scheme: string;
  readonly userInfo: string;
  /** In small letters. */
  readonly host: string;
  /** Digits; null when none is given. */
  readonly port: string | null;
  /** Decoded, without empty ones. */
  readonly segments: readonly string[];
  /** As it stands in the text; null when there is none. */
  readonly query: string | null;
  readonly fragment: string | null;
}

const PARTS = /^(?:([a-z][a-z0-9+.-]*):)?(?:\/\/([^/?#]*))?([^?#]*)(?:\?([^#]*))?(?:#(.*))?$/is;
const AUTHORITY = /^(?:(.*)@)?(\[[^\]@]*\]|[^:@]*)(?::(\d*))?$/s;

/** Half of a character, which can't be encoded. */
const BROKEN = /\p{Surrogate}/u;

/** Null for a text that is no address. */
export function parseUri(text: string): Uri | null {
  if (BROKEN.test(text)) return null;
  const [, scheme = '', authority = '', path = '', query = null, fragment = null] = PARTS.exec(text) ?? [];
  const [whole, userInfo = '', host = '', port = null] = AUTHORITY.exec(authority) ?? [];
  if (whole === undefined) return null;
  try {
    return {
      text,
      scheme: scheme.toLowerCase(),
      userInfo,
      host: decodeURIComponent(host).toLowerCase(),
      port,
      segments: walk(path.split('/').map(decodeURIComponent)),
      query,
      fragment,
    };
  } catch {
    return null;
  }
}

/** Puts an address together; `query` goes in as it is. */
export function buildUri(
  scheme: string,
  host: string,
  segments: readonly string[],
  query: string | null,
): Uri {
  const path = [host, ...segments].map(encodeURIComponent).join('/');
  return parseUri(`${scheme}://${path}${query === null ? '' : `?${query}`}`) as Uri;
}

/** Decoded. Of several values under one name the last counts. */
export function queryOf({ query }: Uri): ReadonlyMap<string, string> {
  return new Map(new URLSearchParams(query ?? ''));
}

/** Dots lead nowhere: a path that climbs can't be taken for another one later. */
function walk(steps: readonly string[]): string[] {
  const path: string[] = [];
  for (const step of steps) {
    if (step === '..') path.pop();
    else if (step !== '' && step !== '.') path.push(step);
  }
  return path;
}
