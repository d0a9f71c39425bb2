/** Locations are texts like those of a web page without a host: a path, and a query that may be absent. */
export interface ParsedLocation {
  /** As it was given, without scheme and host. */
  readonly text: string;
  readonly path: string;
  /** Split first and decoded after: a slash inside an identifier stays inside it. */
  readonly segments: readonly string[];
  readonly query: ReadonlyMap<string, string>;
}

/** Reads a location; of a whole web or app address it takes path and query. Null when it can't be read. */
export function parseLocation(text: string): ParsedLocation | null {
  const local =
    text
      .trim()
      .replace(/^[a-z][a-z0-9+.-]*:\/\/[^/?#]*/i, '')
      .split('#')[0] ?? '';
  const at = local.indexOf('?');
  const path = at < 0 ? local : local.slice(0, at);
  if (path !== '' && !path.startsWith('/')) return null;
  try {
    const segments = path.split('/').slice(1).map(decodeURIComponent);
    if (segments.at(-1) === '') segments.pop();
    const query = new Map<string, string>();
    for (const [name, value] of new URLSearchParams(at < 0 ? '' : local.slice(at + 1))) {
      if (!query.has(name)) query.set(name, value);
    }
    return {
      text: local || '/',
      path: segments.length === 0 ? '/' : path.replace(/\/$/, ''),
      segments,
      query,
    };
  } catch {
    return null;
  }
}

/** Puts a query behind a path; what is absent is left out, and a query that would be empty too. */
export function withQuery(path: string, query: Readonly<Record<string, string | undefined>>): string {
  const pairs = Object.entries(query).flatMap(([name, value]) =>
    value === undefined ? [] : [`${formEncode(name)}=${formEncode(value)}`],
  );
  return pairs.length === 0 ? path : `${path}?${pairs.join('&')}`;
}

/** No address can carry half an emoji, with which a shortened text may end: a mark takes its place. */
export const encodePart = (text: string): string => encodeURIComponent(text.toWellFormed());

/** Everything but letters, digits and - . _ ~ is percent-encoded, a blank is a plus sign. */
function formEncode(text: string): string {
  return encodePart(text)
    .replace(/[!'()*]/g, (character) => `%${character.charCodeAt(0).toString(16).toUpperCase()}`)
    .replaceAll('%20', '+');
}
