import { expect, test } from 'vitest';
import { liveRecordRuntimeV2ApiProvider } from '@/core/network/api/live/live-record-runtime-v2-api';
import { override } from '@/core/state/container';
import { type ImService, imServiceProvider } from '@/shared/im/im-service';
import { liveRecord, openTestRooms } from '../../room/state/open-test-room';
import { roomCatchUpProvider } from './room-catch-up';

test('a viewer learns that the host went away before the room’s channel was joined', async () => {
  const im: Partial<ImService> = {
    addMessageListener: () => {},
    removeMessageListener: () => {},
    addCommandListener: () => {},
    removeCommandListener: () => {},
    addConnectionStatusListener: () => {},
    removeConnectionStatusListener: () => {},
  };
  const away = { ...liveRecord, liveState: 'PREPARING', canWatch: false };
  const { container, inside } = openTestRooms([
    override(imServiceProvider, () => im as ImService),
    override(liveRecordRuntimeV2ApiProvider, () => ({ getRoomSnapshot: async () => away }) as never),
  ]);
  const room = inside();
  container.read(roomCatchUpProvider);
  expect(room.state.stage).toBe('audienceWatching');
  room.change('channel bound', { boundChannelId: 'g7' });
  await expect.poll(() => room.state.stage).toBe('audienceAnchorAway');
});
