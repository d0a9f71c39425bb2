import { clock } from '@/core/async/clock';
import type {
  LiveRecordSourceModeV2 as Source,
  LiveRecordStateV2 as State,
} from '@/core/network/api/live/live-record-runtime-v2-api';
import { BusinessError } from '../../business-error';
import type { Ids } from '../ids';
import { people } from '../people/people';
import { worldPart } from '../world';
import type { Control } from './controls';
import { newsKinds, type Room, rooms } from './rooms';

/** One time that an anchor is live, from the wish to be so to the end. */
export interface Broadcast {
  id: string;
  room: Room;
  source: Source;
  state: State;
  /** Since when it is in this state. */
  since: number;
  startedAt: number;
  /** When the first picture came; null while viewers still have to wait for one. */
  publishedAt: number | null;
  /** Why it ended; empty until then. */
  endedReason: string;
  /** Where viewers get the picture, as the relay knows it. */
  streamId: string;
  /** The devices that were ever allowed to run it, the last one last. None for those that run by themselves. */
  controls: Control[];
  /** How often there was no picture, and for how long, in milliseconds. */
  breaks: Record<Break, { count: number; ms: number }>;
  /** Who is there, by id. People keep more than one room open. */
  audience: Map<string, Presence>;
  /** Everybody who ever was. */
  viewers: Set<string>;
  /** Whoever was told where the picture is, by id: the relay lets them go on until it is told otherwise. */
  watchers: Set<string>;
  peakOnline: number;
  totalViews: number;
}

/** Somebody's being there, on however many phones. */
export interface Presence {
  since: number;
  /** Their phones in the room, and when each was last heard of; none for people who act by themselves. */
  phones: Map<string, number>;
}

type Break = 'PAUSED' | 'INTERRUPTED';

export class Broadcasts {
  private readonly current: Map<string, Broadcast>;
  private readonly ended = new Map<string, Broadcast>();

  constructor(
    running: readonly Broadcast[],
    private readonly ids: Ids,
  ) {
    this.current = new Map(running.map((one) => [one.room.id, one]));
  }

  /** Those that haven't ended, also while there is no picture yet. */
  all(): readonly Broadcast[] {
    return [...this.current.values()];
  }

  /** Null while the room's anchor isn't live and doesn't mean to be. */
  of(roomId: string): Broadcast | null {
    return this.current.get(roomId) ?? null;
  }

  /** Whether viewers find the room: not before its first picture. */
  isShown(roomId: string): boolean {
    return this.of(roomId)?.publishedAt != null;
  }

  /** The one that the app means. Another is refused, so that nobody acts on what they no longer see. */
  running(roomId: string, id: string): Broadcast {
    const broadcast = this.of(roomId);
    if (broadcast?.id !== id) throw new BusinessError('1019002001', '直播已结束');
    return broadcast;
  }

  /** Also one that is over. */
  find(id: string): Broadcast | null {
    return this.all().find((one) => one.id === id) ?? this.ended.get(id) ?? null;
  }

  begin(room: Room, source: Source): Broadcast {
    const broadcast = newBroadcast(this.ids.next(), room, source, clock.now());
    this.current.set(room.id, broadcast);
    // Whoever knows the last broadcast takes nothing of this one for old.
    for (const kind of newsKinds) room.news[kind]++;
    return broadcast;
  }

  end(broadcast: Broadcast, reason: string): void {
    changeState(broadcast, 'ENDED');
    broadcast.endedReason = reason;
    this.current.delete(broadcast.room.id);
    this.ended.set(broadcast.id, broadcast);
  }
}

const newBroadcast = (id: string, room: Room, source: Source, startedAt: number): Broadcast => ({
  id,
  room,
  source,
  state: 'PREPARING',
  since: startedAt,
  startedAt,
  publishedAt: null,
  endedReason: '',
  streamId: `${id}-0`,
  controls: [],
  breaks: { PAUSED: { count: 0, ms: 0 }, INTERRUPTED: { count: 0, ms: 0 } },
  audience: new Map(),
  viewers: new Set(),
  watchers: new Set(),
  peakOnline: 0,
  totalViews: 0,
});

const isBreak = (state: State): state is Break => state === 'PAUSED' || state === 'INTERRUPTED';

/** Only what the broadcast knows of it; `families/live/live-broadcasting.ts` tells the room, too. */
export function changeState(broadcast: Broadcast, state: State): void {
  const now = clock.now();
  const { breaks, since } = broadcast;
  if (isBreak(broadcast.state)) breaks[broadcast.state].ms += now - since;
  if (isBreak(state)) breaks[state].count++;
  if (state === 'LIVE' && broadcast.publishedAt === null) {
    broadcast.publishedAt = now;
    broadcast.room.startedAt = now;
  }
  Object.assign(broadcast, { state, since: now });
}

const MINUTE = 60_000;

/** When a broadcast without a picture ends by itself; null while there is one. An encoder has to be set up first. */
export function endsAt({ state, since, publishedAt, source }: Broadcast): number | null {
  if (state === 'LIVE' || state === 'ENDED') return null;
  if (publishedAt !== null) return since + 5 * MINUTE;
  return since + (source === 'OBS' ? 10 : 1) * MINUTE;
}

/** Whoever is there already has come once, also with a second phone. Without one it is somebody who acts by themselves. */
export function enter(broadcast: Broadcast, personId: string, phone?: string): void {
  const { audience, viewers } = broadcast;
  const now = clock.now();
  const presence = audience.get(personId) ?? { since: now, phones: new Map() };
  if (phone !== undefined) presence.phones.set(phone, now);
  if (audience.has(personId)) return;
  audience.set(personId, presence);
  viewers.add(personId);
  broadcast.totalViews++;
  broadcast.peakOnline = Math.max(broadcast.peakOnline, audience.size);
}

/** Whether they have gone: not while another of their phones is there. */
export function leave({ audience }: Broadcast, personId: string, phone: string): boolean {
  const phones = audience.get(personId)?.phones;
  phones?.delete(phone);
  return phones?.size === 0 && audience.delete(personId);
}

export function heatUp(broadcast: Broadcast, by: number): void {
  broadcast.room.heat += Math.round(by);
  broadcast.room.news.heat++;
}

/** What is on now: most rooms are. The hotter one is, the more are there. */
export const broadcasts = worldPart('broadcasts', ({ world, random, ids }) => {
  const everybody = [...world.get(people).keys()];
  const live = [...world.get(rooms).values()].filter(() => random.chance(0.85));
  const running = live.map((room) => {
    const count = 5 + Math.round(Math.sqrt(room.heat) / 4) + random.int(0, 6);
    const viewers = random.shuffled(everybody.filter((id) => id !== room.anchorId)).slice(0, count);
    const presence = () => ({ since: random.int(room.startedAt, world.birth), phones: new Map() });
    const peakOnline = viewers.length + random.int(0, 20);
    return Object.assign(newBroadcast(ids.next(), room, 'MOBILE_SDK', room.startedAt), {
      state: 'LIVE',
      publishedAt: room.startedAt,
      audience: new Map(viewers.map((id) => [id, presence()])),
      viewers: new Set(viewers),
      peakOnline,
      totalViews: peakOnline * random.int(3, 12),
    } satisfies Partial<Broadcast>);
  });
  return new Broadcasts(running, ids);
});
