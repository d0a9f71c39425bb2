/*
 * Checks which of three acts, talking to a room's group, hearing it and writing to one person,
 * remain open to somebody after one decision against them. Every case builds its own world, so
 * nothing a case changes reaches the next. The decision is applied between choosing the people and
 * asking the three questions.
 */
import { expect, it } from 'vitest';
import { type Broadcast, broadcasts } from '../world/live/broadcasts';
import { moderation, type PunishmentKind } from '../world/live/moderation';
import { roomLocks } from '../world/live/room-locks';
import { accounts } from '../world/people/accounts';
import { people } from '../world/people/people';
import { World } from '../world/world';
import { mayHearGroup, mayTellGroup, mayTellPerson, objectionTo } from './ordinary-talk';

interface Scene {
  readonly world: World;
  readonly broadcast: Broadcast;
  readonly personId: string;
}

/**
 * Aimed at the running broadcast's own record, which `mayTellGroup` passes to moderation when it
 * looks for what stands against a person.
 */
const punish =
  (kind: PunishmentKind) =>
  ({ world, broadcast, personId }: Scene) => {
    const { room, id: recordId } = broadcast;
    const decided = { kind, roomId: room.id, recordId, personId, operatorId: room.anchorId };
    world.get(moderation).punish(decided);
  };

it.each<[string, (scene: Scene) => void, string]>([
  ['is welcome', () => {}, 'talks hears writes'],
  ['is muted in the room', punish('mute'), 'hears writes'],
  ['was sent out of the room', punish('kick'), 'writes'],
  [
    'doesn’t know the password',
    ({ world, broadcast }) => world.get(roomLocks).change(broadcast.room, '1234'),
    'writes',
  ],
  [
    'is muted everywhere',
    ({ world, personId }) => {
      world.get(accounts).of(personId).mutedUntil = Number.POSITIVE_INFINITY;
    },
    'hears',
  ],
])('who %s', (_, decide, expected) => {
  const world = new World();
  const broadcast = world.get(broadcasts).all()[0] as Broadcast;
  const { channelId, anchorId } = broadcast.room;
  const [personId = '', ...others] = [...world.get(people).keys()].filter((id) => id !== anchorId);
  // Picked before `decide` runs: an empty objection shows that no block or unanswered messages
  // stood in the way beforehand.
  const otherId = others.find((id) => objectionTo(world, personId, id) === '') ?? '';
  decide({ world, broadcast, personId });
  const may = {
    talks: mayTellGroup(world, personId, channelId, '{"type":1001,"content":"hi"}'),
    hears: mayHearGroup(world, personId, channelId),
    writes: mayTellPerson(world, personId, otherId, '{"type":"text","body":{}}'),
  };
  // Keeps the order of the keys in `may`, so false, true, true becomes "hears writes".
  const done = Object.entries(may).flatMap(([act, isAllowed]) => (isAllowed ? act : []));
  expect(done.join(' ')).toBe(expected);
});
