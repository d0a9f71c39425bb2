/*
 * Gives features a shared table test for their links: each row opens a link through the ingress
 * and compares the location reached.
 */
import { expect, it } from 'vitest';
import { override } from '@/core/state/container';
import { goRouterProvider } from '@/router/go-router-provider';
import type { PageStack } from '@/router/page-stack';
import { type RouteResolverRegistrar, routeResolverRegistrarsProvider } from '../ports/app';
import { deepLinkIngressProvider } from './deep-link-ingress';
import { openTestStack } from './open-test-stack';

/** Where links from outside lead with the resolvers of one `route-resolvers.ts`. */
export function testLinks(
  register: RouteResolverRegistrar,
  rows: readonly (readonly [link: string, location: string])[],
): void {
  it.each(rows)('%s leads to %s', async (link, location) => {
    // The override refers to the stack before it exists, which works because the function is
    // called only when the provider is read, after the assignment.
    const stack: PageStack = openTestStack('/message', [
      override(goRouterProvider, () => stack),
      override(routeResolverRegistrarsProvider, () => async () => [register]),
    ]).stack;
    await stack.container.read(deepLinkIngressProvider).open(link);
    expect(stack.location.text).toBe(location);
  });
}
