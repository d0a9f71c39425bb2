import { freshReadings } from '@/core/async/fresh-readings';
import { Generations } from '@/core/async/generations';
import { Log } from '@/core/log/log';
import type { AnchorCurrentLiveResultV2 } from '@/core/network/api/live/live-record-runtime-v2-api';
import { provide } from '@/core/state/provider';
import {
  type LiveRecordRuntimeRepositoryV2Impl,
  liveRecordRuntimeRepositoryV2Provider,
} from '../../room/data/live-record-runtime-repository-v2';
import { type Room, roomProvider } from '../../room/state/room';
import { canResume } from './start-decision';

/**
 * What the service says of the anchor's own broadcast and of this phone's hold on it. Whoever hears that something may have
 * changed has it read again; the room's state then says what has become of it.
 */
export class OwnBroadcast {
  private readonly looks = new Generations();
  /** True when the room knows what the service says now. Never fails. */
  readonly readAgain = freshReadings(() => this.look('读取', () => this.repository.getAnchorCurrent()));

  constructor(
    private readonly room: Room,
    private readonly repository: LiveRecordRuntimeRepositoryV2Impl,
  ) {}

  /** Has the service look first whether pictures arrive. */
  readonly checkMedia = freshReadings(async () => {
    const { record, entered } = this.room.state;
    if (!record || !entered || record.sourceMode !== 'MOBILE_SDK') return false;
    return this.look('媒体核验', () => this.repository.requestMediaCheck(record.liveRecordId));
  });

  /** A command has just changed how things stand: what was asked before it tells nothing any more. */
  overtake(): void {
    this.looks.end();
  }

  /** Before anything runs here: whether there is something to go on with. */
  offer(): void {
    this.room.change(canResume(this.room.state) ? 'resume offered' : 'prepared');
  }

  private async look(name: string, ask: () => Promise<AnchorCurrentLiveResultV2>): Promise<boolean> {
    const look = this.looks.next();
    try {
      const found = await ask();
      if (look.isCurrent && this.room.isCurrent) this.take(found);
      return this.room.isCurrent;
    } catch (error) {
      Log.w(`[LiveController] 主播 Runtime v2 ${name}失败，沿用当前快照`, error);
      return false;
    }
  }

  private take({ snapshot, controlStatus, controlTokenId }: AnchorCurrentLiveResultV2): void {
    const { room } = this;
    const { entered, handedOver, takeoverWanted } = room.state;
    const control = snapshot && { status: controlStatus, tokenId: controlTokenId };
    room.change('control read', { control, takeoverWanted: snapshot !== null && takeoverWanted });
    const isLost = snapshot !== null && controlStatus === 'NONE';
    if (handedOver) {
      // The other device has the broadcast now, or it is over: nobody needs the pictures of this one.
      if (isLost || !snapshot) room.change('control handed over', { handedOver: false });
    } else if (entered && isLost) {
      room.change('control read', { control, takeoverWanted: true });
      room.change('preempted');
    } else {
      room.takeRecord(snapshot);
      this.offer();
    }
  }
}

export const ownBroadcastProvider = provide(
  'ownBroadcast',
  (ref) => new OwnBroadcast(ref.handle(roomProvider), ref.handle(liveRecordRuntimeRepositoryV2Provider)),
  { keep: 'visit' },
);
