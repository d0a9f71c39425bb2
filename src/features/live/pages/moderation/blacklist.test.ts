/*
 * Checks that lifting a ban brings the list up to date even when the request fails. The made-up
 * repository does its work and then throws, as when only the answer is lost.
 */
import { expect, test, vi } from 'vitest';
import { NetworkException } from '@/core/network/network-exception';
import { Container, override } from '@/core/state/container';
import { liveRepositoryProvider } from '../../room/data/live-repository';
import { liveRoomBlacklistProvider } from './blacklist';

test('somebody who has been let in again leaves the list, also when nobody heard of it', async () => {
  const ben = { id: '1', nickName: 'Ben', endTime: null, pic: null, sex: null, level: null };
  let records = [ben];
  const live = {
    getPunishPage: async () => ({ records, total: records.length, size: 10, current: 1 }),
    relievePunish: async () => {
      records = [];
      throw new NetworkException('offline');
    },
  };
  const container = new Container({ overrides: [override(liveRepositoryProvider, () => live as never)] });
  const blacklist = container.handle(liveRoomBlacklistProvider);
  await blacklist.load();
  expect(blacklist.state.items).toEqual([ben]);
  await expect(blacklist.lift(ben)).rejects.toThrow('offline');
  // The reload in lift is started without being awaited, so the list may still hold Ben when the
  // rejection arrives.
  await vi.waitFor(() => expect(blacklist.state.items).toEqual([]));
});
