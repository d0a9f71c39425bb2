/*
 * Checks where going back leads and whether it reports a change.
 */
import { expect, it } from 'vitest';
import { openTestStack } from './open-test-stack';
import { popRouteSafely } from './pop-route-safely';

// The wallet can be closed, so its fallback goes unused; from '/mine' nothing can, and only a
// different fallback changes anything.
it.each([
  ['/mine/wallet', '/mine', true, '/'],
  ['/mine', '/mine', false, '/mine'],
  ['/mine', '/', true, '/'],
  ['/mine', undefined, false, '/mine'],
])('from %s with %s changes something: %s, and shows %s', (from, fallback, changed, shown) => {
  const { stack, screen } = openTestStack(from);
  expect(popRouteSafely(screen, fallback)).toBe(changed);
  expect(stack.location.path).toBe(shown);
});
