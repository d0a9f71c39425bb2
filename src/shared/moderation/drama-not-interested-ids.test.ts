/*
 * Checks that the stored ids are cleaned when read and that marking writes only when an id is new.
 */
import { expect, test, vi } from 'vitest';
import { Container, override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { dramaNotInterestedIdsProvider } from './drama-not-interested-ids';

const KEY = 'drama_not_interested_ids';

test('what the user doesn’t want to see is remembered, once', async () => {
  const store = new PreferencesStore();
  // Holds a padded id, a blank and a duplicate; of these four, '7' and '9' remain.
  await store.set(KEY, [' 7 ', '', '7', '9']);
  const container = new Container({ overrides: [override(preferencesStoreProvider, () => store)] });
  const dramas = container.handle(dramaNotInterestedIdsProvider);
  expect([...dramas.state]).toEqual(['7', '9']);
  const write = vi.spyOn(store, 'set');
  for (const id of ['5', ' 5', ' ']) await dramas.markNotInterested(id);
  // Three marks lead to one write: ' 5' trims to the known '5', and ' ' is blank.
  expect(write.mock.calls).toEqual([[KEY, ['7', '9', '5']]]);
});
