import { afterEach, beforeEach, expect, it } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { override } from '@/core/state/container';
import type { PageRoute } from '@/router/page-route';
import { signInStateProvider } from '../account/sign-in-state';
import { openTestStack } from './open-test-stack';

interface Expected {
  /** Locations that are their page's pattern. */
  readonly plain?: readonly string[];
  readonly opens?: readonly (readonly [location: string, pattern: string, params: object])[];
  /** They open only with what is passed beside the location. */
  readonly needExtra?: readonly string[];
  readonly redirects?: readonly (readonly [location: string, pattern: string])[];
  /** What looks like a location and leads to the error page. */
  readonly refuses?: readonly string[];
}

/** What the locations of a `routes.ts` open, without its pages' code. None of its pages may be missing. */
export function testRoutes(routes: readonly PageRoute[], expected: Expected): void {
  const { plain = [], opens = [], needExtra = [], redirects = [], refuses = [] } = expected;
  const rows = [...plain.map((path) => [path, path, {}] as const), ...opens];
  let clock: ReturnType<typeof FakeClock.install>;
  beforeEach(() => {
    clock = FakeClock.install();
  });
  afterEach(() => clock.restore());

  const pageAt = (location: string, extra?: unknown) => {
    const { stack } = openTestStack('/', [override(signInStateProvider, () => 'signedIn')], routes);
    stack.go({ location, extra });
    return stack.view.top;
  };

  it.each(rows)('%s opens %s with %j', (location, pattern, params) => {
    const page = pageAt(location);
    expect([page?.route?.route.pattern, page?.params]).toEqual([pattern, params]);
  });
  for (const [location, pattern] of redirects)
    it(`${location} leads to ${pattern}`, () => {
      expect(pageAt(location)?.route?.route.pattern).toBe(pattern);
    });
  for (const location of needExtra)
    it(`${location} opens with its extra`, () => {
      expect(pageAt(location, { order: 1 })?.route?.route.pattern).toBe(location);
    });
  for (const location of refuses)
    it(`${location} leads to the error page`, () => {
      const page = pageAt(location);
      expect([page?.route, page?.location?.text]).toEqual([null, location]);
    });
  it('no page is missing from these tables', () => {
    const listed = [...rows.map(([, pattern]) => pattern), ...needExtra, ...redirects.map(([from]) => from)];
    const patterns = routes.map(({ route }) => route.pattern);
    expect(patterns.filter((pattern) => !listed.includes(pattern))).toEqual([]);
  });
}
