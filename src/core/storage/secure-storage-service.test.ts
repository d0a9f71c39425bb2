/*
 * Covers the making of the installation id over a store in memory: overlapping and later callers
 * get the same one, and a failed write doesn't block the next attempt.
 */
import { expect, test } from 'vitest';
import { SecureStorageService } from './secure-storage-service';
import { MemorySecureStore } from './secure-store';

test('the installation id is made once, for overlapping first calls too', async () => {
  const store = new MemorySecureStore();
  await store.write('device_installation_id', '');
  const service = new SecureStorageService(store);
  const [first, second] = await Promise.all([
    service.getOrCreateDeviceInstallationId(),
    service.getOrCreateDeviceInstallationId(),
  ]);
  // 32 bytes in base64 without padding take 43 characters: 256 bits at 6 each, rounded up.
  expect(first).toMatch(/^[A-Za-z0-9_-]{43}$/);
  expect(second).toBe(first);
  // A new service shares no call under way, so an equal id must come from the store.
  expect(await new SecureStorageService(store).getOrCreateDeviceInstallationId()).toBe(first);
});

test('a store that fails reaches the caller, and the next call tries again', async () => {
  const store = new MemorySecureStore();
  const service = new SecureStorageService(store);
  const write = store.write;
  store.write = () => Promise.reject(new Error('locked'));
  await expect(service.getOrCreateDeviceInstallationId()).rejects.toThrow('locked');
  store.write = write;
  expect(await service.getOrCreateDeviceInstallationId()).toHaveLength(43);
});
