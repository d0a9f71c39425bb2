/*
 * Checks the removal of a moderator over a made-up repository, and the search as a plain function.
 * The repository removes first and then throws, so the controller can't rely on the answer and has
 * to read the list again.
 */
import { expect, test, vi } from 'vitest';
import { LiveSupervisorVo } from '@/core/network/api/live/live-audience-dto';
import { NetworkException } from '@/core/network/network-exception';
import { Container, override } from '@/core/state/container';
import { liveRepositoryProvider } from '../../room/data/live-repository';
import { liveRoomModeratorsProvider, moderatorsFound } from './moderators';

test('a moderator who has been removed leaves the list, also when nobody heard of it', async () => {
  const ben = { userId: '2', nickName: 'Ben' };
  let people = [ben];
  const live = {
    getCurrentLiveRoomInfo: async () => ({ roomId: '1' }),
    getSupervisorList: async () => people,
    removeSupervisor: async () => {
      people = [];
      throw new NetworkException('offline');
    },
  };
  const container = new Container({ overrides: [override(liveRepositoryProvider, () => live as never)] });
  // Subscribes as a page would, and the first load is then waited for below. remove does nothing
  // while there is no room id in the state.
  container.listen(liveRoomModeratorsProvider, () => {});
  const shown = () => container.read(liveRoomModeratorsProvider).data?.people;
  await vi.waitFor(() => expect(shown()).toEqual([ben]));
  const removing = container.handle(liveRoomModeratorsProvider).remove(ben as never);
  await expect(removing).rejects.toThrow('offline');
  // Invalidating only sets a new load going, so the empty list is waited for.
  await vi.waitFor(() => expect(shown()).toEqual([]));
});

// The cases in turn: ' bEn ' is trimmed and lowercased and found inside 'Ruben'; '20417' is a
// whole userNo; '888' is part of the prettyNo '8888'; an empty keyword keeps everybody.
test.each([
  [' bEn ', ['1']],
  ['20417', ['1']],
  ['888', ['2']],
  ['', ['1', '2']],
])('finds by "%s" whoever is called so or has that number', (keyword, found) => {
  // The ids go in as numbers and are expected back as strings, so the people are built with
  // fromJson.
  const people = [
    { userId: 1, nickName: 'Ruben', userNo: '20417', prettyNo: null },
    { userId: 2, nickName: 'Anna', userNo: '30592', prettyNo: '8888' },
  ].map((person) => LiveSupervisorVo.fromJson(person));
  expect(moderatorsFound(people, keyword).map(({ userId }) => userId)).toEqual(found);
});
