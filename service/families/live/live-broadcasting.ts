/** How a broadcast goes from one state to the next. Whoever is in the room hears of each step. */
import type { Service } from '../../service';
import { type Broadcast, broadcasts, changeState } from '../../world/live/broadcasts';
import { activate, activeControl, type Control, pendingControl, setStatus } from '../../world/live/controls';
import { tellDirty, tellingStates, tellRoom } from './live-room-news';

export type Studio = Pick<Service, 'world' | 'hub' | 'streams'>;

const streamsOf = ({ streamId, controls }: Broadcast) =>
  new Set([streamId, ...controls.map((control) => control.streamId)]);

/** The broadcast that a stream is for, and the device that sends it. */
export function behindStream({ world }: Studio, streamId: string) {
  const broadcast = world
    .get(broadcasts)
    .all()
    .find((one) => streamsOf(one).has(streamId));
  const control = broadcast?.controls.findLast((one) => one.streamId === streamId) ?? null;
  return broadcast && { broadcast, control };
}

/** A device's picture has come: whoever waited for it is live, and takes the broadcast from who had it. */
export function pictureCame(studio: Studio, broadcast: Broadcast, control: Control): void {
  if (control.status === 'PENDING') return takeOver(studio, broadcast, control);
  if (control.status !== 'ACTIVE' || broadcast.state === 'LIVE') return;
  tellingStates(studio, broadcast, 'PICTURE_CAME', () => changeState(broadcast, 'LIVE'));
}

export function pictureLost(studio: Studio, broadcast: Broadcast, control: Control): void {
  if (control.status === 'ACTIVE' && broadcast.state === 'LIVE')
    tellingStates(studio, broadcast, 'PICTURE_LOST', () => changeState(broadcast, 'INTERRUPTED'));
}

/** The anchor's device has said itself that it sends nothing for a while. */
export function pause(studio: Studio, broadcast: Broadcast): void {
  if (broadcast.state === 'LIVE' || broadcast.state === 'INTERRUPTED')
    tellingStates(studio, broadcast, 'ANCHOR_PAUSED', () => changeState(broadcast, 'PAUSED'));
}

/** Somebody goes on with a broadcast that has no picture: viewers wait for it until the next one comes. */
export function resume(studio: Studio, broadcast: Broadcast): void {
  if (broadcast.state === 'PAUSED' || broadcast.state === 'INTERRUPTED')
    tellingStates(studio, broadcast, 'ANCHOR_RESUMES', () => changeState(broadcast, 'PREPARING'));
}

/** The other device hears of it first: the new one isn't in the room's group yet and can't take it for itself. */
export function takeOver(studio: Studio, broadcast: Broadcast, control: Control): void {
  const { room } = broadcast;
  const before = activeControl(broadcast);
  if (before)
    tellRoom(studio, room, {
      kind: 'event',
      type: 'anchor_preempted',
      eventFamily: 'session',
      eventVersion: ++room.news.session,
      body: {
        preemptedSessionId: before.id,
        activeSessionId: control.id,
        activeRecordId: broadcast.id,
        playbackRefreshRequired: true,
        reason: 'SAME_ACCOUNT_DEVICE_PREEMPTED',
      },
    });
  tellingStates(studio, broadcast, 'TAKEN_OVER', () => {
    activate(broadcast, control);
    if (studio.streams.isRunning(control.streamId) && broadcast.state !== 'LIVE')
      changeState(broadcast, 'LIVE');
  });
}

/** The device that wanted to take over has thought better of it, and the broadcast is where it was. */
export function giveUpTakeover(studio: Studio, broadcast: Broadcast, control: Control): void {
  setStatus(control, 'WITHDRAWN');
  studio.streams.cut(control.streamId, { reason: 'takeover cancelled' });
  if (broadcast.state === 'PREPARING' && broadcast.publishedAt !== null)
    tellingStates(studio, broadcast, 'TAKEOVER_CANCELLED', () => changeState(broadcast, 'INTERRUPTED'));
  else tellDirty(studio, broadcast);
}

export function endBroadcast(studio: Studio, broadcast: Broadcast, reason: string): void {
  if (broadcast.state === 'ENDED') return;
  const waiting = pendingControl(broadcast);
  if (waiting) setStatus(waiting, 'WITHDRAWN');
  tellingStates(studio, broadcast, reason, () => studio.world.get(broadcasts).end(broadcast, reason));
  for (const streamId of streamsOf(broadcast)) studio.streams.cut(streamId, { reason: 'broadcast ended' });
}

/** The relay stops sending to who may not watch any more, whatever their app does. */
export function stopWatching({ streams }: Studio, broadcast: Broadcast, viewerId: string): void {
  broadcast.watchers.delete(viewerId);
  for (const streamId of streamsOf(broadcast)) streams.cut(streamId, { viewerId, reason: 'may not watch' });
}
