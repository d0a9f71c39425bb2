import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import type { Ids } from '../ids';
import { worldPart } from '../world';
import { broadcasts } from './broadcasts';
import type { Room } from './rooms';

/** Silence and removal are for one broadcast; who is shut out stays out until they are let in again. */
export type PunishmentKind = 'mute' | 'kick' | 'black';

export interface Punishment {
  id: string;
  kind: PunishmentKind;
  roomId: string;
  recordId: string;
  personId: string;
  operatorId: string;
  at: number;
}

/** Who keeps order in the rooms, and what has been decided there. */
export class Moderation {
  private readonly supervisors = new Map<string, Map<string, number>>();
  private punishments: Punishment[] = [];

  constructor(private readonly ids: Ids) {}

  /** By id, each with since when. */
  supervisorsOf({ id }: Room): ReadonlyMap<string, number> {
    return this.supervisors.get(id) ?? new Map();
  }

  appoint({ id }: Room, personId: string, since = clock.now()): void {
    const all = this.supervisors.get(id) ?? new Map<string, number>();
    this.supervisors.set(id, all.set(personId, since));
  }

  dismiss({ id }: Room, personId: string): void {
    this.supervisors.get(id)?.delete(personId);
  }

  keepsOrder(room: Room, personId: string): boolean {
    return personId === room.anchorId || this.supervisorsOf(room).has(personId);
  }

  /** What stands against somebody now; a broadcast that is over takes its decisions with it. */
  against(room: Room, recordId: string, personId: string): readonly Punishment[] {
    return this.punishments.filter(
      (one) =>
        one.roomId === room.id &&
        one.personId === personId &&
        (one.kind === 'black' || one.recordId === recordId),
    );
  }

  /** Those who are shut out, the last one first. */
  blacklistOf({ id }: Room): readonly Punishment[] {
    return this.punishments.filter(({ roomId, kind }) => roomId === id && kind === 'black').reverse();
  }

  punish(decided: Omit<Punishment, 'id' | 'at'>): Punishment {
    const { kind, roomId, recordId, personId } = decided;
    const same = this.punishments.find(
      (one) =>
        one.kind === kind &&
        one.roomId === roomId &&
        one.personId === personId &&
        (kind === 'black' || one.recordId === recordId),
    );
    if (same) return same;
    const punishment = { ...decided, id: this.ids.next(), at: clock.now() };
    this.punishments.push(punishment);
    return punishment;
  }

  find(id: string): Punishment {
    const found = this.punishments.find((one) => one.id === id);
    if (!found) throw new BusinessError('404', '处罚记录不存在');
    return found;
  }

  relieve({ id }: Punishment): void {
    this.punishments = this.punishments.filter((one) => one.id !== id);
  }
}

export const moderation = worldPart('moderation', ({ world, random, ids }) => {
  const all = new Moderation(ids);
  for (const { room, audience } of world.get(broadcasts).all())
    for (const [personId, { since }] of [...audience].slice(0, random.int(0, 3)))
      all.appoint(room, personId, since);
  return all;
});
