/*
 * Fills the chat and the audience of one broadcast, ends it and begins another, to check that what
 * belonged to the first doesn't stay for the second.
 */
import { expect, test } from 'vitest';
import { override } from '@/core/state/container';
import { liveRepositoryProvider } from '../../room/data/live-repository';
import { onlineAudienceProvider } from '../../room/state/online-audience';
import { liveRecord, openTestRooms } from '../../room/state/open-test-room';
import { liveRoomChatProvider } from './live-room-chat-message-buffer';

test('a new broadcast begins with an empty chat and nobody there', async () => {
  const live = {
    invalidateRoomOnlineUsersCache: () => {},
    getRoomOnlineUsers: async () => [{ userId: '9' }],
  };
  const { container, inside } = openTestRooms([override(liveRepositoryProvider, () => live as never)]);
  const room = inside();
  const chat = container.handle(liveRoomChatProvider);
  const audience = container.handle(onlineAudienceProvider);
  chat.appendOwn({ id: 'a', text: 'Hello' } as never);
  await audience.load();
  // A record with nothing but a new title is the same broadcast, so the line and the viewer both
  // stay.
  room.takeRecord({ ...liveRecord, title: 'Late songs' });
  expect([chat.state.length, audience.state.users.length]).toEqual([1, 1]);
  // Null ends the first broadcast before the record with the id r2 begins the next.
  room.takeRecord(null);
  room.takeRecord({ ...liveRecord, liveRecordId: 'r2' });
  expect([chat.state.length, audience.state.users.length]).toEqual([0, 0]);
});
