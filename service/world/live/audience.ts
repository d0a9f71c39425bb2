import { type Person, people } from '../people/people';
import type { World } from '../world';
import type { Broadcast } from './broadcasts';
import { givenBy, sentGifts } from './gifts';

/** Who is there, in the order of what they have given in it; then by level, then by name. */
export function audienceOf(world: World, { id, audience }: Broadcast): readonly Person[] {
  const given = givenBy(world.get(sentGifts), ({ recordId }) => recordId === id);
  const of = (person: Person) => given.get(person.id) ?? 0;
  return [...audience.keys()]
    .flatMap((personId) => world.get(people).get(personId) ?? [])
    .sort((a, b) => of(b) - of(a) || b.level - a.level || a.nickName.localeCompare(b.nickName, 'zh'));
}
