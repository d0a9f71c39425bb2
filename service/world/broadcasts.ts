import { clock } from '@/core/async/clock';
import { BusinessError } from '../business-error';
import { people } from './people';
import { type Room, rooms } from './rooms';
import { worldPart } from './world';

/** The kinds of news from a room. Each is counted by itself, so that whoever hears an old one knows it. */
export const newsKinds = [
  'metrics',
  'heat',
  'roomState',
  'session',
  'mediaHealth',
  'audienceState',
  'playbackSource',
] as const;
export type NewsKind = (typeof newsKinds)[number];

/** One time that an anchor is live, from start to end. */
export interface Broadcast {
  id: string;
  room: Room;
  startedAt: number;
  /** Who is there, by id, and since when. People keep more than one room open. */
  audience: Map<string, number>;
  peakOnline: number;
  totalViews: number;
  news: Record<NewsKind, number>;
}

export class Broadcasts {
  constructor(private readonly current: Map<string, Broadcast>) {}

  all(): readonly Broadcast[] {
    return [...this.current.values()];
  }

  /** Null while the room's anchor isn't live. */
  of(roomId: string): Broadcast | null {
    return this.current.get(roomId) ?? null;
  }

  /** The one that the app means. Another is refused, so that nobody acts on what they no longer see. */
  running(roomId: string, id: string): Broadcast {
    const broadcast = this.of(roomId);
    if (broadcast?.id !== id) throw new BusinessError('1019002001', '直播已结束');
    return broadcast;
  }
}

/** Whoever is there already has come once. */
export function enter(broadcast: Broadcast, personId: string): void {
  if (broadcast.audience.has(personId)) return;
  broadcast.audience.set(personId, clock.now());
  broadcast.totalViews++;
  broadcast.peakOnline = Math.max(broadcast.peakOnline, broadcast.audience.size);
}

export function heatUp(broadcast: Broadcast, by: number): void {
  broadcast.room.heat += Math.round(by);
  broadcast.news.heat++;
}

/** What is on now. The hotter a room, the more are there. */
export const broadcasts = worldPart('broadcasts', ({ world, random, ids }) => {
  const everybody = [...world.get(people).keys()];
  const live = [...world.get(rooms).values()].filter((room) => room.live);
  return new Broadcasts(
    new Map(
      live.map((room) => {
        const count = 5 + Math.round(Math.sqrt(room.heat) / 4) + random.int(0, 6);
        const viewers = random.shuffled(everybody.filter((id) => id !== room.anchorId)).slice(0, count);
        const since = () => random.int(room.startedAt, world.birth);
        const peakOnline = viewers.length + random.int(0, 20);
        const broadcast: Broadcast = {
          id: ids.next(),
          room,
          startedAt: room.startedAt,
          audience: new Map(viewers.map((id) => [id, since()])),
          peakOnline,
          totalViews: peakOnline * random.int(3, 12),
          news: Object.fromEntries(newsKinds.map((kind) => [kind, 1])) as Broadcast['news'],
        };
        return [room.id, broadcast];
      }),
    ),
  );
});
