import { worldPart } from '../world';
import { broadcasts } from './broadcasts';
import type { Room } from './rooms';

export interface Lock {
  /** Four digits; null for a room that anybody enters. */
  password: string | null;
  /** Grows with each new password, which locks everybody out again. */
  version: number;
  /** Who has given the password, by id. */
  admitted: Set<string>;
}

export class RoomLocks {
  private readonly locks = new Map<string, Lock>();

  of({ id }: Room): Lock {
    return this.locks.get(id) ?? { password: null, version: 0, admitted: new Set() };
  }

  change(room: Room, password: string | null): void {
    this.locks.set(room.id, { password, version: this.of(room).version + 1, admitted: new Set() });
  }

  admits(room: Room, personId: string): boolean {
    const { password, admitted } = this.of(room);
    return password === null || personId === room.anchorId || admitted.has(personId);
  }
}

/** A few rooms are for friends. Their password is 1234, and those who are there know it. */
export const roomLocks = worldPart('roomLocks', ({ world, random }) => {
  const all = new RoomLocks();
  const live = random.shuffled([...world.get(broadcasts).all()]);
  for (const { room, audience } of live.slice(0, 4)) {
    all.change(room, '1234');
    for (const viewerId of audience.keys()) all.of(room).admitted.add(viewerId);
  }
  return all;
});
