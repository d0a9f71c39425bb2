import type { ParsedLocation } from './location';
import type { PageRoute, Tab } from './page-route';
import { matches, partsOf } from './typed-route';

/**
 * Finds the page of a location. A pattern stands for whole paths only. Where two could match, the one that is plain
 * text earlier wins, so that the order in which features declare their routes decides nothing.
 */
export class RouteTable {
  private readonly routes: readonly { readonly route: PageRoute; readonly parts: readonly string[] }[];

  constructor(routes: readonly PageRoute[]) {
    const seen = new Map<string, string>();
    for (const { route } of routes) {
      const shape = route.pattern.replace(/:[^/]+/g, ':');
      const twin = seen.get(shape);
      if (twin) throw new Error(`Two routes for the same locations: ${twin} and ${route.pattern}`);
      seen.set(shape, route.pattern);
    }
    this.routes = routes
      .map((route) => ({ route, parts: partsOf(route.route.pattern) }))
      .sort((a, b) => compareParts(a.parts, b.parts));
  }

  find(location: ParsedLocation): PageRoute | null {
    return this.routes.find(({ parts }) => matches(parts, location.segments))?.route ?? null;
  }

  ofTab(tab: Tab): PageRoute | null {
    return this.routes.find(({ route }) => route.tab === tab)?.route ?? null;
  }
}

function compareParts(a: readonly string[], b: readonly string[]): number {
  const rank = (part: string | undefined) =>
    part === undefined || part === '*' ? 2 : part.startsWith(':') ? 1 : 0;
  for (let at = 0; at < Math.max(a.length, b.length); at++) {
    const difference = rank(a[at]) - rank(b[at]);
    if (difference !== 0) return difference;
  }
  return 0;
}
