// @vitest-environment happy-dom

import { expect, it, vi } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { Log } from '@/core/log/log';
import { override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { MemorySecureStore, secureStoreProvider } from '@/core/storage/secure-store';
import { openTestRooms } from '../state/open-test-room';
import { beginVisit } from './begin-visit';
import { currentVisitProvider } from './current-visit';

it('leaves nothing of 200 visits behind, with all that runs in a room', async () => {
  const clock = FakeClock.install();
  const failed = vi.spyOn(Log, 'e').mockImplementation(() => {});
  const { container } = openTestRooms([
    override(secureStoreProvider, () => new MemorySecureStore()),
    override(preferencesStoreProvider, () => new PreferencesStore([], async () => {})),
  ]);
  const visitRooms = async (count: number) => {
    for (let room = 0; room < count; room++) {
      beginVisit(container, room % 4 === 3 ? 'anchor' : 'audience', `${room}`);
      await clock.pass(100);
    }
    const visit = container.read(currentVisitProvider);
    if (visit) container.handle(currentVisitProvider).end(visit);
    await vi.dynamicImportSettled();
    await clock.pass(60_000);
    return [container.size, clock.waiting];
  };
  const afterFew = await visitRooms(4);
  expect(await visitRooms(200)).toEqual(afterFew);
  expect(failed.mock.calls.filter(([text]) => text.includes('could not start'))).toEqual([]);
  clock.restore();
});
