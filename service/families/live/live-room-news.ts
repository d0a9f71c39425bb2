import { randomUUID } from 'node:crypto';
import { clock } from '@/core/async/clock';
import { encodeJson } from '@/core/json/json-codec';
import { cloudIdOf } from '../../messaging/cloud-ids';
import { sendOverCloud } from '../../messaging/messaging-cloud';
import type { Service } from '../../service';
import { type Broadcast, broadcasts } from '../../world/live/broadcasts';
import type { NewsKind, Room } from '../../world/live/rooms';
import { tickets } from '../../world/live/tickets';
import type { Person } from '../../world/people/people';
import { countsOf, statesOf } from './live-room-record';
import { speakerIn } from './room-speaker';

/** Something that a room shows: who came, what was given, what it is told. */
interface Notice {
  kind: 'message';
  type: 'member_enter' | 'system_notice' | 'gift';
  body: object;
  sender?: object;
}

/** A change of what a room is. Of each family only a newer version counts. */
interface Change {
  kind: 'event';
  type: string;
  eventFamily: string;
  eventVersion: number;
  body: object;
}

export type Teller = Pick<Service, 'world' | 'hub'>;

/** Tells everybody in a room, its anchor too. */
export function tellRoom({ hub }: Teller, room: Room, news: Notice | Change): void {
  const id = randomUUID();
  const named = news.kind === 'event' ? { eventId: id } : { messageId: id };
  const frame = { v: 1, scene: 'live_room', roomId: room.id, sentAt: clock.now(), ...named };
  sendOverCloud(hub, { to: room.channelId, kind: 'mv_live', data: encodeJson({ ...frame, ...news }) });
}

/** What the app has read of the broadcast no longer holds: whoever is there reads it again. */
export function tellDirty(teller: Teller, { id, room }: Broadcast): void {
  tellRoom(teller, room, {
    kind: 'event',
    type: 'LIVE_RUNTIME_DIRTY',
    eventFamily: 'runtime',
    eventVersion: 0,
    body: { liveRecordId: id, changedAt: clock.now() },
  });
}

/** How many are there, who gives most, how hot it is. Each telling is a newer one, or nobody would listen. */
export function tellCounts(teller: Teller, broadcast: Broadcast): void {
  tellRoom(teller, broadcast.room, {
    kind: 'event',
    type: 'metrics_updated',
    eventFamily: 'metrics',
    eventVersion: ++broadcast.room.news.metrics,
    body: { ...countsOf(teller.world, broadcast), totalWatchCount: broadcast.totalViews },
  });
}

/** What a change of state is told as, word by word. */
const stateNews = [
  { kind: 'roomState', family: 'room_state' },
  { kind: 'mediaHealth', family: 'media_health' },
  { kind: 'audienceState', family: 'audience_state' },
] as const;

/** Tells what `change` does to the broadcast, as far as it does anything. */
export function tellingStates(
  teller: Teller,
  broadcast: Broadcast,
  reason: string,
  change: () => void,
): void {
  const [before, streamId] = [statesOf(broadcast), broadcast.streamId];
  change();
  const after = statesOf(broadcast);
  const common = { ...after, liveRecordId: broadcast.id, pauseReason: reason, effectiveAt: clock.now() };
  const tell = (kind: NewsKind, family: string, state: string) =>
    tellRoom(teller, broadcast.room, {
      kind: 'event',
      type: `${family}_changed`,
      eventFamily: family,
      eventVersion: ++broadcast.room.news[kind],
      body: { ...common, state, reason },
    });
  if (after.publisherSession !== before.publisherSession) broadcast.room.news.session++;
  for (const { kind, family } of stateNews) {
    const state = after[kind];
    if (state && state !== before[kind]) tell(kind, family, state);
  }
  if (broadcast.streamId !== streamId) tell('playbackSource', 'playback_source', after.roomState);
  tellDirty(teller, broadcast);
}

export function tellTickets(teller: Teller, room: Room, type: TicketNews, body: object = {}): void {
  const { world } = teller;
  tellRoom(teller, room, {
    kind: 'event',
    type,
    eventFamily: 'ticket',
    eventVersion: ++world.get(tickets).settingOf(room).version,
    body: {
      recordId: world.get(broadcasts).of(room.id)?.id,
      playbackRefreshRequired: type === 'ticket_activated' || type === 'ticket_charge_disabled',
      ...body,
    },
  });
}

export type TicketNews =
  | 'ticket_activated'
  | 'ticket_charge_disabled'
  | 'monthly_ticket_changed'
  | 'preview_duration_changed'
  | 'ticket_free_grant_changed';

/** A line in the room's chat, in its sender's name. */
export function sayInRoom(
  { world, hub }: Teller,
  { id, room }: Broadcast,
  person: Person,
  text: string,
): void {
  const line = { content: text, liveRecordId: id, ...speakerIn(world, room, person), type: 1001 };
  sendOverCloud(hub, {
    from: cloudIdOf(person.id),
    to: room.channelId,
    kind: 'mv_live',
    data: encodeJson(line),
  });
}

/** What the operators or those who keep order have decided about somebody, and the words for them. */
export function tellModeration(
  teller: Teller,
  room: Room,
  type: string,
  body: { targetUserId: string; text: string; punishText?: string; reason?: string },
): void {
  tellRoom(teller, room, { kind: 'event', type, eventFamily: 'moderation', eventVersion: 0, body });
}
