/*
 * Runs the loading layer on a real page stack with nothing rendered, and judges it by the number
 * of overlay entries. Each test starts on a fresh stack at the splash page, calls show and hide,
 * and lets the test clock run before it counts. Dialogs count as overlays too, so the expected
 * numbers are loading layers and open dialogs together.
 */
import { beforeEach, expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Container } from '@/core/state/container';
import { pageRoute } from '@/router/page-route';
import { PageStack } from '@/router/page-stack';
import type { ScreenContext } from '@/router/screen-context';
import { typedRoute } from '@/router/typed-route';
import { MvLoading } from './mv-loading';

const page = (pattern: string) => pageRoute(typedRoute(pattern), async () => () => null, { alone: true });

const clock = testClock();
let stack: PageStack;
let screen: ScreenContext;

beforeEach(() => {
  const routes = [page('/splash'), page('/orders')];
  stack = new PageStack({ container: new Container(), start: '/splash', routes });
  screen = stack.view.top?.screen as ScreenContext;
});

/** What lies over the pages, once everything has come to rest. */
async function overlays() {
  await clock.pass(500);
  return stack.view.entries.filter(({ kind }) => kind === 'overlay').length;
}

it('is shown once, until the last who asked for it hides it', async () => {
  const first = MvLoading.show(screen);
  const second = MvLoading.show(screen);
  expect(await overlays()).toBe(1);
  // The second call finds its token already deleted. If it counted again, the layer would go while
  // the other still waits.
  first.hide();
  first.hide();
  expect(await overlays()).toBe(1);
  second.hide();
  expect(await overlays()).toBe(0);

  MvLoading.show(screen);
  // This token belongs to the holder of the layer that has closed, so it can't take down the new
  // one.
  second.hide();
  expect(await overlays()).toBe(1);
});

it('is one for a page and the dialogs beneath it, but not for what opens above it', async () => {
  // Opens an overlay that draws nothing and takes no time, and returns the screen now on top.
  const open = () => {
    void screen.open({ draw: () => null, enterMs: 0, exitMs: 0 });
    return stack.view.top?.screen as ScreenContext;
  };
  const beneath = open();
  const inDialog = MvLoading.show(beneath);
  const onPage = MvLoading.show(screen);
  const anywhere = MvLoading.show(stack.screen);
  // One dialog and one loading layer: the three requests share it, since it lies above each of the
  // screens they name and belongs to the same page.
  expect(await overlays()).toBe(2);
  const above = MvLoading.show(open());
  // The search for a layer starts at the new dialog and goes upwards, so it finds none and opens a
  // second: two dialogs, two layers.
  expect(await overlays()).toBe(4);
  for (const loading of [inDialog, above, onPage, anywhere]) loading.hide();
  expect(await overlays()).toBe(2);
});

it('stays when back is pressed', async () => {
  MvLoading.show(screen);
  expect(await stack.back()).toBe(false);
  expect(await overlays()).toBe(1);
});

it('takes nothing else along', async () => {
  const loading = MvLoading.show(screen);
  void screen.open({ draw: () => null, enterMs: 0, exitMs: 0 });
  void stack.push('/orders');
  expect(await overlays()).toBe(2);
  // The loading layer is no longer on top here. Closing whatever is on top would take the page of
  // orders instead.
  loading.hide();
  expect(await overlays()).toBe(1);
  expect(stack.location.text).toBe('/orders');
});

it('can be shown again after it was closed with all above its page', async () => {
  const old = MvLoading.show(screen);
  // This closes the layer without its token, so the old holder still counts one who waits. The
  // next show must pass over that layer and open its own.
  screen.closeAbove();
  MvLoading.show(screen);
  old.hide();
  expect(await overlays()).toBe(1);
});
