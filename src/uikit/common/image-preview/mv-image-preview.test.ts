// @vitest-environment happy-dom
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Container } from '@/core/state/container';
import { pageRoute } from '@/router/page-route';
import { PageStack } from '@/router/page-stack';
import { typedRoute } from '@/router/typed-route';
import { MvImagePreview } from './mv-image-preview';

const clock = testClock();

// Both cases end with two layers, but not the same two: the page and one gallery, or the page and
// the sheet.
it.each([
  ['opens once for two taps', false, 2],
  ['stays away when a sheet has opened meanwhile', true, 2],
])('%s', async (_, opensSheet, layers) => {
  const page = pageRoute(typedRoute('/product'), async () => () => null, { alone: true });
  const stack = new PageStack({ container: new Container(), start: '/product', routes: [page] });
  const screen = stack.view.top?.screen ?? stack.screen;
  const tap = () => MvImagePreview.show(screen, [{ sourceType: 'network', url: '/a.webp' }]);
  void tap();
  void tap();
  // The sheet becomes the top entry while `show` still waits, and `show` gives up when the top has
  // changed.
  if (opensSheet) void stack.openOverlay({ draw: () => null, enterMs: 0, exitMs: 0 }, null);
  // The picture never comes.
  await import('./gallery-viewer');
  // This outlasts the 300 ms that `show` waits for a picture's size, after which it goes on
  // without one.
  await clock.pass(1000);
  expect(stack.view.entries).toHaveLength(layers);
});
