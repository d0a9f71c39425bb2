import { expect, test } from 'vitest';
import type { ImCommand } from '../im-command';
import type { ImConnectionStatus } from '../im-connection-status';
import { ImListeners } from '../im-listeners';
import type { ImMessage } from '../im-message';
import type { ImService } from '../im-service';
import { ImLiveRoomMetricsSync } from './im-live-room-metrics-sync';

class Cloud extends ImListeners {
  isLiveControlHandoverReady = false;
  say(sent: object, timestamp = 1000, isFromService = true): void {
    const message = {
      payload: JSON.stringify(sent),
      timestamp,
      isFromService,
      channelId: 'G',
      messageSeq: 1,
    };
    this.messages.tell(message as ImMessage);
  }
  command(cmd: string, param: unknown): void {
    this.commands.tell({ cmd, param, fromUid: null } satisfies ImCommand);
  }
  connect(...statuses: ImConnectionStatus[]): void {
    for (const status of statuses) this.connection.tell(status, null);
  }
}

function open(cloud = new Cloud()) {
  const heard: unknown[] = [];
  new ImLiveRoomMetricsSync(cloud as unknown as ImService).bind({
    roomId: 'room',
    onEvent: ({ command, eventKey, roomState }) => heard.push(roomState ?? `${command} ${eventKey}`),
    onReconnect: () => heard.push('back'),
  });
  return { cloud, heard };
}

test('states in all their forms come once and in order; a takeover always comes', () => {
  const { cloud, heard } = open();
  const state = (eventTs: number, roomState: string) => ({
    roomId: 'room',
    eventTs,
    roomState,
    eventId: roomState,
  });
  cloud.command('room-state_changed', state(2000, 'LIVE'));
  cloud.say({ cmd: 'liveStatus', ...state(3000, 'PAUSED') });
  cloud.say({ cmd: 'liveStatus', ...state(3000, 'PAUSED') });
  cloud.say({ cmd: 'liveStatus', ...state(2999, 'LATE') });
  cloud.say({ cmd: 'liveStatus', ...state(4000, 'ELSEWHERE'), roomId: 'other' });
  cloud.say({ cmd: 'liveStatus', ...state(4000, 'FORGED') }, 1000, false);
  cloud.say({ type: 'anchor_preempted', roomId: 'room', eventId: 'p', eventTs: 1 });
  // Without a time of its own it has the message's, which counts in seconds.
  cloud.say({ cmd: 'liveStatus', roomId: 'room', state: 'ENDED' }, 4);
  const envelope = { v: 1, scene: 'live_room', kind: 'event', type: 'media_health_changed', roomId: 'room' };
  cloud.say({ ...envelope, eventFamily: 'media_health', sentAt: 5000, body: { state: 'POOR' } });
  expect(heard).toEqual(['LIVE', 'PAUSED', 'liveAnchorPreempted p', 'ENDED', 'POOR']);
});

test('only a connection that was lost comes back', () => {
  const { cloud, heard } = open();
  cloud.connect('connecting', 'connected', 'connected');
  expect(heard).toEqual([]);
  cloud.connect('kickedOffline', 'connecting', 'connected');
  expect(heard).toEqual(['back']);
  const connected = open(Object.assign(new Cloud(), { isLiveControlHandoverReady: true }));
  connected.cloud.connect('connecting', 'connected');
  expect(connected.heard).toEqual(['back']);
});
