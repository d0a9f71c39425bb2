/*
 * Drives the overlay queue with a test clock and renders no component. `mountHost` plays the
 * host's part: it calls `enter` on the shown entries, which starts their motion and their time.
 * The tests put entries in with `show`, let time pass and read the keys back with `shown`. Each
 * test has a queue of its own, but the list of shown entries is shared by all queues, so it is
 * emptied before and after each test.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Container } from '@/core/state/container';
import { pageRoute } from '@/router/page-route';
import { PageStack } from '@/router/page-stack';
import { typedRoute } from '@/router/typed-route';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import { MvOverlayQueue } from './mv-overlay-queue';
import { shownOverlays } from './shown-overlays';

const DAY = 24 * 60 * 60 * 1000;
/** Two frames and both ways at most. */
const SOON = 50;
const EXIT = 200 + SOON;

const clock = testClock();
let queue: MvOverlayQueue;
let unmountHost: () => void;

function mountHost(): () => void {
  // Runs for what is there already and again at each change; `enter` ignores an entry that has
  // come in before.
  const draw = () => shownOverlays.entries.forEach((entry) => void entry.enter());
  draw();
  return shownOverlays.listen(draw);
}

async function dismissAll(): Promise<void> {
  // Once an entry has gone, its queue brings up the next one waiting, so this repeats until none
  // follows.
  while (shownOverlays.entries.length > 0) {
    for (const entry of shownOverlays.entries) void entry.dismiss();
    await clock.pass(EXIT);
  }
}

beforeEach(async () => {
  queue = new MvOverlayQueue();
  unmountHost = mountHost();
  // Another test file may have left a toast.
  await dismissAll();
});
afterEach(async () => {
  await dismissAll();
  unmountHost();
});

const show = (key: string, options = {}, on = queue) => on.show(null, () => key, key, options);
const shown = () => shownOverlays.entries.map((entry) => entry.key).join(' ');

describe('the queue', () => {
  it('shows one at a time, the next when the last has gone', async () => {
    show('a');
    show('b');
    await clock.pass(SOON);
    expect(shown()).toBe('a');
    await clock.pass(2000 - SOON);
    expect(shown()).toBe('a');
    await clock.pass(EXIT);
    expect(shown()).toBe('b');
    await clock.pass(2000 + EXIT);
    expect(shown()).toBe('');
    // An emptied queue leaves no timer behind.
    expect(clock.waiting).toBe(0);
  });

  it('shows beside what another queue shows', async () => {
    show('a');
    show('b', {}, new MvOverlayQueue());
    await clock.pass(SOON);
    expect(shown()).toBe('a b');
  });

  it.each([
    // A second call for the first key after 1.5 s, and what is there 1 s, 2.4 s and 4.9 s after it.
    ['nothing', {}, ['b', '', '']],
    ['renew', { renew: true }, ['a', 'b', '']],
    ['replace', { replace: true }, ['b', 'a', '']],
    ['renew and replace', { renew: true, replace: true }, ['a', 'b', '']],
  ])('called again with %s', async (_, options, expected) => {
    show('a');
    show('b', { duration: 1000 });
    await clock.pass(1500);
    show('a', options);
    const seen: string[] = [];
    // Looks 2.5 s, 3.9 s and 6.4 s after the start. With `replace`, "a" goes at 1.5 s, "b" has its
    // second, and the new "a" follows from the end of the queue. With `renew`, "a" runs until 3.5
    // s and "b" comes after it.
    for (const ms of [1000, 1400, 2500]) {
      await clock.pass(ms);
      seen.push(shown());
    }
    expect(seen).toEqual(expected);
  });

  it('shows again what comes while its twin fades out', async () => {
    show('a');
    await clock.pass(2000 + SOON);
    // The first "a" is leaving by now, so `shownAs` no longer finds it and this call adds a new
    // entry instead of being ignored.
    show('a');
    await clock.pass(EXIT);
    expect(shown()).toBe('a');
    await clock.pass(1700);
    expect(shown()).toBe('a');
  });

  it('renews or replaces what still waits', async () => {
    show('a');
    show('b');
    show('c', { duration: 1000 });
    show('b', { replace: true });
    // The order is now a, c, b, since a replaced entry joins the end. Renewing one that waits
    // keeps its place and gives it the new duration, so "c" outlasts 4500 ms.
    show('c', { renew: true, duration: 5000 });
    await clock.pass(2000 + EXIT);
    expect(shown()).toBe('c');
    await clock.pass(4500);
    expect(shown()).toBe('c');
    await clock.pass(500 + EXIT);
    expect(shown()).toBe('b');
  });

  it('stays while it is held, and then for its full time', async () => {
    const handle = show('a');
    await clock.pass(1500);
    handle.pauseTimer();
    await clock.pass(10_000);
    // The 1500 ms spent before the pause don't count: "a" has 2000 ms again from here.
    handle.resumeTimer();
    await clock.pass(1900);
    expect(shown()).toBe('a');
    await clock.pass(100 + EXIT);
    expect(shown()).toBe('');
  });

  it.each([
    [364 * DAY, ''],
    [365 * DAY, 'a'],
  ])('with a duration of %d ms leaves "%s" after ten years', async (duration, left) => {
    show('a', { duration });
    await clock.pass(3650 * DAY);
    expect(shown()).toBe(left);
    // From 365 days on no timer is set, so only this call takes the entry away.
    queue.dismissCurrent();
    await clock.pass(EXIT);
    expect(shown()).toBe('');
  });

  it('keeps its times without motion and on a hidden page', async () => {
    screenMetrics.set({ reducedMotion: true });
    clock.hidden = true;
    show('a');
    await clock.pass(1900);
    expect(shownOverlays.entries[0]?.progress.value).toBe(1);
    await clock.pass(200);
    expect(shown()).toBe('');
    // The metrics are shared, so later tests would run without motion too.
    screenMetrics.set({ reducedMotion: false });
  });

  it('waits for a place to show anything in', async () => {
    unmountHost();
    show('a');
    show('b');
    await clock.pass(60_000);
    // "a" was listed all along, but its 2000 ms begin only here, when `enter` is called for the
    // first time.
    unmountHost = mountHost();
    await clock.pass(1900);
    expect(shown()).toBe('a');
    await clock.pass(100 + EXIT);
    expect(shown()).toBe('b');
  });

  it('tells nothing for a screen that has gone, but what its last act had to say', async () => {
    const start = pageRoute(typedRoute('/splash'), async () => () => null, { alone: true });
    const stack = new PageStack({ container: new Container(), start: '/splash', routes: [start] });
    const opened = stack.pushPage(() => null);
    const screen = stack.view.top?.screen ?? stack.screen;
    await clock.pass(500);
    screen.close('done');
    await opened;
    // The closed screen is still among the stack's entries while it moves out, so `isDrawn` lets
    // this through.
    queue.show(screen, () => null, 'saved');
    await clock.pass(SOON);
    expect(shown()).toBe('saved');
    await clock.pass(500);
    // By now the screen has left the stack, and the call is dropped.
    queue.show(screen, () => null, 'late');
    await clock.pass(5000);
    expect(shown()).toBe('');
  });
});
