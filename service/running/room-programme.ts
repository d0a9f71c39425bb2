/*
 * Keeps the programme of a lively world turning: every four minutes the room marked with a goodbye
 * is ended, another begins, and a new one is marked. `ending` carries the marked room from one
 * turn to the next. Broadcasts with `controls` are neither marked nor ended here.
 */
import { endBroadcast } from '../families/live/live-broadcasting';
import { Random } from '../random';
import type { Service } from '../service';
import { broadcasts, changeState, enter } from '../world/live/broadcasts';
import { roomActivities } from '../world/live/room-activities';
import { GOODBYE, type Room, rooms } from '../world/live/rooms';
import { people } from '../world/people/people';
import { sessions } from '../world/people/sessions';
import { every, type Running } from './running';

const MINUTES = 4;

/**
 * In a lively world one room is always about to end, and says so in its title. When it does, another anchor begins, so
 * that there is as much on as before.
 */
export const roomProgramme: Running = {
  begin(service) {
    if (!service.world.isLively) return () => {};
    const random = new Random('programme');
    let ending = sayGoodbye(service, random);
    return every(MINUTES * 60_000, () => {
      // Looked up afresh, since the broadcast may have gone or gained controls since it was
      // marked; then nothing is ended and no other begins.
      const broadcast = ending && service.world.get(broadcasts).of(ending.id);
      // Done even if nothing is ended below: a room keeps its title, and would get a second mark
      // if picked again.
      if (ending) ending.title = ending.title.replace(GOODBYE, '');
      if (broadcast?.controls.length === 0) {
        endBroadcast(service, broadcast, 'ANCHOR_STOPPED');
        beginAnother(service, random);
      }
      ending = sayGoodbye(service, random);
    });
  },
};

/** Of those that nobody's phone runs. */
function sayGoodbye({ world }: Service, random: Random): Room | null {
  const own = world
    .get(broadcasts)
    .all()
    .filter(({ controls }) => controls.length === 0);
  // The next turn then ends nothing, but tries again to mark a room.
  if (own.length === 0) return null;
  const { room } = random.pick(own);
  room.title = GOODBYE + room.title;
  return room;
}

function beginAnother({ world }: Service, random: Random): void {
  const all = world.get(broadcasts);
  const isFree = ({ id, title }: Room) => title && !all.of(id) && !world.get(sessions).hasSignedIn(id);
  const free = [...world.get(rooms).values()].filter(isFree);
  if (free.length === 0) return;
  const room = random.pick(free);
  const broadcast = all.begin(room, 'MOBILE_SDK');
  changeState(broadcast, 'LIVE');
  const others = [...world.get(people).keys()].filter((id) => id !== room.anchorId);
  // With fewer people than the number drawn, all of them enter.
  for (const id of random.shuffled(others).slice(0, random.int(8, 30))) enter(broadcast, id);
  const [usual] = world.get(roomActivities).values();
  // Comes after the entries, because `senders` is taken from the audience.
  if (usual) world.get(roomActivities).set(room.id, { ...usual, senders: broadcast.audience.size });
}
