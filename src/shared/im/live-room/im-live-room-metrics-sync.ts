import { Log } from '@/core/log/log';
import type { ImConnectionStatus } from '../im-connection-status';
import type { ImService } from '../im-service';
import {
  type ImLiveRoomMetricsEvent,
  isAnchorSessionPreempted,
  metricsEventOfCommand,
  metricsEventOfMessage,
} from './im-live-room-metrics-event';

const REMEMBERED = 64;
const KEY = 'live_room_metrics_sync';

interface Room {
  readonly roomId: string;
  readonly onEvent: (event: ImLiveRoomMetricsEvent) => void;
  /** The connection is back: what was missed has to be read. */
  readonly onReconnect: () => void;
}

/** Tells one room's changes of state, each once and none after a newer one. Only one room at a time. */
export class ImLiveRoomMetricsSync {
  private room: Room | null = null;
  private accepted: string[] = [];
  private newest = -1;
  private connection: 'never' | 'up' | 'down' = 'never';

  constructor(private readonly im: ImService) {}

  /** Takes the place of an earlier room. */
  bind(room: Room): void {
    const roomId = room.roomId.trim();
    if (!roomId) return;
    this.unbind();
    this.room = { ...room, roomId };
    // Nobody tells of a connection that stood before, and its first loss counts too.
    if (this.im.isLiveControlHandoverReady) this.connection = 'up';
    this.im.addMessageListener(KEY, (message) => {
      if (message.isFromService) this.hear(metricsEventOfMessage(message));
    });
    this.im.addCommandListener(KEY, (command) => this.hear(metricsEventOfCommand(command)));
    this.im.addConnectionStatusListener(KEY, (status) => this.followConnection(status));
  }

  unbind(): void {
    this.im.removeMessageListener(KEY);
    this.im.removeCommandListener(KEY);
    this.im.removeConnectionStatusListener(KEY);
    [this.room, this.accepted, this.newest, this.connection] = [null, [], -1, 'never'];
  }

  private hear(event: ImLiveRoomMetricsEvent | null): void {
    if (!event || event.roomId !== this.room?.roomId) return;
    const { roomId, eventKey, sortValue } = event;
    if (sortValue < this.newest && !isAnchorSessionPreempted(event))
      return Log.d(
        `[ImLiveRoomMetricsSync] 忽略旧事件 roomId=${roomId} sort=${sortValue} last=${this.newest}`,
      );
    if (this.accepted.includes(eventKey))
      return Log.d(`[ImLiveRoomMetricsSync] 忽略重复事件 roomId=${roomId} eventKey=${eventKey}`);
    this.newest = Math.max(this.newest, sortValue);
    this.accepted = [...this.accepted, eventKey].slice(-REMEMBERED);
    this.room.onEvent(event);
  }

  private followConnection(status: ImConnectionStatus): void {
    const isBack = status === 'connected' && this.connection === 'down';
    if (status === 'connected') this.connection = 'up';
    else if (this.connection === 'up') this.connection = 'down';
    if (isBack) this.room?.onReconnect();
  }
}
