import { parseUri, queryOf } from './uri';

/** A link into the app, taken apart: `mv://[v<n>/][preview/]<resource>[/<id>[/<segment>…]][?<query>]`. */
export interface ParsedUri {
  readonly resource: string;
  /** As it is written, with its v. */
  readonly version: string | null;
  readonly action: 'preview' | null;
  readonly id: string | null;
  /** What follows the id. */
  readonly segments: readonly string[];
  readonly query: ReadonlyMap<string, string>;
}

const VERSION = /^v[+-]?(?:\d+|0x[\da-f]+)$/i;

export const UriParser = {
  /** Null for anything but a link into the app. */
  parse(text: string): ParsedUri | null {
    const uri = parseUri(text);
    if (uri?.scheme !== 'mv') return null;
    const path = [uri.host, ...uri.segments].filter(Boolean);
    // Either word is one only before something else; alone it is the resource.
    const takeIf = (matches: (word: string) => boolean) =>
      path.length > 1 && matches(path[0] as string) ? (path.shift() as string) : null;
    const version = takeIf((word) => word.startsWith('v') && VERSION.test(word));
    const action = takeIf((word) => word === 'preview') ? 'preview' : null;
    const [resource, id = null, ...segments] = path;
    return resource === undefined ? null : { resource, version, action, id, segments, query: queryOf(uri) };
  },
};
