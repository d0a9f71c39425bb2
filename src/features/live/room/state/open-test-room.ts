/** A room for tests: a container with a signed-in user, and a broadcast to read. */
import type { LiveRuntimeSnapshotV2 } from '@/core/network/api/live/live-record-runtime-v2-api';
import { LiveRoomNewInfoVO } from '@/core/network/api/live/live-room-new-info-vo';
import { Container, type Override } from '@/core/state/container';
import { Controller, provideController } from '@/core/state/provider';
import type { VisitRole } from '../domain/visit';
import { currentVisitProvider } from '../visit/current-visit';
import { type Room, roomProvider } from './room';

/**
 * A running broadcast without a ticket, in the room '7' that enter() visits by default. Tests
 * spread it and replace single fields, such as liveRecordId for another broadcast.
 */
export const liveRecord: LiveRuntimeSnapshotV2 = {
  roomId: '7',
  liveRecordId: 'r1',
  liveState: 'LIVE',
  sourceMode: 'MOBILE_SDK',
  title: 'Evening songs',
  coverUrl: 'cover.webp',
  category: 1,
  channelId: 'g7',
  playbackStreamName: 's1',
  playbackUrl: 'http://media/s1?sig=1',
  canWatch: true,
  canChat: true,
  canGift: true,
  ticketEnabled: false,
  ticketEntitled: false,
  ticketWhitelisted: false,
  previewRemainingSeconds: 0,
};

export const roomInfo = LiveRoomNewInfoVO.fromJson({
  roomId: '7',
  anchorUser: { userId: '7', nickName: 'Anna' },
});

class User extends Controller<string | null> {
  protected override build(): string | null {
    return 'ben';
  }
  /**
   * Changes the id that the container has as its account, which is 'ben' at first.
   */
  become(id: string | null) {
    this.state = id;
  }
}

export const testUserProvider = provideController('testUser', () => new User(), { keep: 'app' });

export function openTestRooms(overrides: readonly Override[] = []) {
  const container = new Container({ account: testUserProvider, visit: currentVisitProvider, overrides });
  // The visit has to begin before the room is fetched, since the room is kept per visit. A second
  // call begins another visit and returns its room, while the handle from the first call stays
  // with the old one.
  const enter = (role: VisitRole = 'audience', roomId = '7'): Room => {
    container.handle(currentVisitProvider).begin(role, roomId);
    return container.handle(roomProvider);
  };
  /** A viewer who has been let in. */
  const inside = (record = liveRecord): Room => {
    // Info and record are taken in before 'admitted', so the room already knows its broadcast when
    // the viewer is let in. With the default record the stage is then 'audienceWatching'.
    const room = enter();
    room.takeInfo(roomInfo);
    room.takeRecord(record);
    room.change('admitted');
    return room;
  };
  return { container, enter, inside };
}
