import { randomUUID } from 'node:crypto';
import { clock } from '@/core/async/clock';
import { encodeJson } from '@/core/json/json-codec';
import type { Service } from '../service';
import { sendOverCloud } from '../sockets/messaging-cloud';
import { type Broadcast, broadcasts } from '../world/broadcasts';
import type { Room } from '../world/rooms';
import { tickets } from '../world/tickets';
import { countsOf } from './live-room-record';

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

type Teller = Pick<Service, 'world' | 'hub'>;

/** Tells everybody in a room, its anchor too. */
export function tellRoom({ hub }: Teller, room: Room, news: Notice | Change): void {
  const id = randomUUID();
  const named = news.kind === 'event' ? { eventId: id } : { messageId: id };
  const frame = { v: 1, scene: 'live_room', roomId: room.id, sentAt: clock.now(), ...named };
  sendOverCloud(hub, { to: room.channelId, kind: 'mv_live', data: encodeJson({ ...frame, ...news }) });
}

/** How many are there, who gives most, how hot it is. Each telling is a newer one, or nobody would listen. */
export function tellCounts(teller: Teller, broadcast: Broadcast): void {
  tellRoom(teller, broadcast.room, {
    kind: 'event',
    type: 'metrics_updated',
    eventFamily: 'metrics',
    eventVersion: ++broadcast.news.metrics,
    body: { ...countsOf(teller.world, broadcast), totalWatchCount: broadcast.totalViews },
  });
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
