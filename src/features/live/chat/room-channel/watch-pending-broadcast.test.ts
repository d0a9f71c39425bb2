/*
 * Checks that a waiting phone is told once for a runtime event of its room and once more when the
 * connection returns. A partial service captures the two listeners, so the test can play the cloud
 * itself, and the raw message goes through a real message door that takes one sender for the
 * service.
 */
import { expect, test } from 'vitest';
import type { ImSdkMessage } from '@/host/channels/im-sdk';
import type { ImConnectionStatus } from '@/shared/im/im-connection-status';
import type { ImRawMessage } from '@/shared/im/im-message';
import type { ImService } from '@/shared/im/im-service';
import { MessageDoor } from '@/shared/im/tencent/message-door';
import { watchPendingBroadcast } from './watch-pending-broadcast';

const door = new MessageDoor((uid) => uid === 'administrator');

test('tells of news that the service sends under the room’s id, and of a line that is back', () => {
  let hear = (_: ImRawMessage) => {};
  let turn = (_: ImConnectionStatus) => {};
  const im: Partial<ImService> = {
    addOnMsgInsertedListener: (_, listener) => {
      hear = listener;
    },
    addConnectionStatusListener: (_, listener) => {
      turn = (status) => listener(status, null);
    },
  };
  let count = 0;
  const channel = { roomId: '7', channelId: 'g7', liveRecordId: 'r1' };
  watchPendingBroadcast(im as ImService, channel, () => count++);
  const frame = { v: 1, scene: 'live_room', kind: 'event', type: 'LIVE_RUNTIME_DIRTY', roomId: '7' };
  const news = { ...frame, eventId: 'e', body: { liveRecordId: 'r1', changedAt: 1 } };
  const told = {
    id: '1',
    sender: 'administrator',
    groupId: 'g7',
    elementType: 2,
    data: JSON.stringify(news),
  };
  hear(door.read(told as ImSdkMessage));
  expect(count).toBe(1);
  // The first 'connected' follows no break and tells nothing. 'connecting' marks the line as down,
  // and the second 'connected' brings the count from 1 to 2.
  for (const status of ['connected', 'connecting', 'connected'] as const) turn(status);
  expect(count).toBe(2);
});
