/*
 * Checks the typed readers and the object converters over a real preferences store that stays in
 * memory. What doesn't fit the reader or breaks its converter has to come back as null instead of
 * an error. The last test asks for the service through a container in which the preferences were
 * never put in place.
 */
import { expect, test } from 'vitest';
import { Container } from '../state/container';
import { PreferencesStore, type PreferenceValue } from './preferences-store';
import { StorageService, storageServiceProvider } from './storage-service';

/**
 * Each value goes through all five, so a reader that accepts too much fails the test as well.
 */
const readers = ['getString', 'getInt', 'getBool', 'getDouble', 'getStringList'] as const;

test.each<[PreferenceValue, (typeof readers)[number][]]>([
  ['text', ['getString']],
  ['', ['getString']],
  [7, ['getInt', 'getDouble']],
  [0.5, ['getDouble']],
  [false, ['getBool']],
  [['a', 'b'], ['getStringList']],
  [[], ['getStringList']],
])('%j reads with its own type alone', async (value, fitting) => {
  const store = new PreferencesStore();
  await store.set('k', value);
  const service = new StorageService(store);
  for (const read of readers) expect(service[read]('k')).toEqual(fitting.includes(read) ? value : null);
});

test('an object comes back through its converter, large identifiers whole', async () => {
  const service = new StorageService(new PreferencesStore());
  // This is 2^53 + 1, which a number can't hold: it would end in 992, so the id travels as text.
  await service.setObject('k', { id: '9007199254740993' }, ({ id }) => ({ id, list: [1] }));
  expect(service.getObject('k', (json) => json)).toEqual({ id: '9007199254740993', list: [1] });
});

test.each(['not json', '[1]', 'null', '5', ''])('%j is no object and counts as absent', async (text) => {
  const service = new StorageService(new PreferencesStore());
  await service.setString('k', text);
  expect(service.getObject('k', (json) => json)).toBeNull();
});

test('an object that its converter rejects counts as absent', async () => {
  const service = new StorageService(new PreferencesStore());
  await service.setObject('k', {}, (json) => json);
  // `user` is undefined here, so reading its `id` throws inside the converter, and `getObject`
  // turns that into null.
  expect(service.getObject('k', (json) => (json.user as { id: string }).id)).toBeNull();
});

test('without an opened store the service says what is missing', () => {
  expect(() => new Container().handle(storageServiceProvider)).toThrow(/preferencesStoreProvider must be/);
});
