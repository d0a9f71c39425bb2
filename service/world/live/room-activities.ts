import { worldPart } from '../world';
import { broadcasts } from './broadcasts';

/** How much people do in a room by themselves: each of it so many times a second. */
export interface RoomActivity {
  texts: number;
  gifts: number;
  /** As many leave again, once a room is as full as it was. */
  arrivals: number;
  likes: number;
  /** How often the room is told how many are there, and how hot it is. */
  metrics: number;
  /** How many different people do all this. */
  senders: number;
}

export const noActivity: RoomActivity = { texts: 0, gifts: 0, arrivals: 0, likes: 0, metrics: 0, senders: 0 };

/** By room. In a lively world something happens in every room that is on from the start, and more in the hot ones. */
export const roomActivities = worldPart('roomActivities', ({ world, random }) => {
  const all = new Map<string, RoomActivity>();
  if (!world.isLively) return all;
  for (const { room, audience } of world.get(broadcasts).all()) {
    const pace = (audience.size / 40) * (0.7 + 0.6 * random.next());
    all.set(room.id, {
      texts: 0.25 + 0.4 * pace,
      gifts: 0.06 * pace,
      arrivals: 0.12 * pace,
      likes: 0.05 * pace,
      metrics: 0.3,
      senders: audience.size,
    });
  }
  return all;
});
