// @vitest-environment happy-dom

import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import { override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { MemorySecureStore, secureStoreProvider } from '@/core/storage/secure-store';
import { openTestRooms } from '../state/open-test-room';
import { beginVisit } from './begin-visit';
import { currentVisitProvider } from './current-visit';

const clock = testClock();
beforeEach(() => {
  // Requests fail as `fetch` itself does without a network, so whatever runs in a room has to
  // clean up after failures too.
  vi.stubGlobal('fetch', async () => {
    throw new TypeError('no line');
  });
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it('leaves nothing of 200 visits behind, with all that runs in a room', async () => {
  // `beginVisit` catches what a part throws and logs it, so this spy is how a part that did not
  // start is noticed.
  const failed = vi.spyOn(Log, 'e').mockImplementation(() => {});
  const { container } = openTestRooms([
    override(secureStoreProvider, () => new MemorySecureStore()),
    override(preferencesStoreProvider, () => new PreferencesStore([], async () => {})),
  ]);
  const visitRooms = async (count: number) => {
    for (let room = 0; room < count; room++) {
      // Each visit ends the one before, so just the last has to be ended by hand below.
      beginVisit(container, room % 4 === 3 ? 'anchor' : 'audience', `${room}`);
      await clock.pass(100);
    }
    const visit = container.read(currentVisitProvider);
    if (visit) container.handle(currentVisitProvider).end(visit);
    // Modules still loading may yet start something, so they settle before the minute in which
    // leftovers can run out.
    await vi.dynamicImportSettled();
    await clock.pass(60_000);
    return { objects: container.size, timers: clock.waiting };
  };
  // Four visits include one anchor, so both roles have run once before the baseline is taken.
  const few = await visitRooms(4);
  const many = await visitRooms(200);
  expect(many.objects).toBe(few.objects);
  // What serves the whole app may be busy just now, with a reading or two.
  expect(many.timers).toBeLessThan(few.timers + 5);
  expect(failed.mock.calls.filter(([text]) => text.includes('could not start'))).toEqual([]);
});
