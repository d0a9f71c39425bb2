/** Which people of a list are ticked. Those who are not on it just now stay as they are. */
import { keyOf, type LiveStreamingPaidSettingsUserItem } from './ticket-person';

type People = readonly LiveStreamingPaidSettingsUserItem[];
type Chosen = ReadonlySet<string>;

/** Whose name or number has the text in it: the list follows each letter, before the service has looked. */
export function peopleWith(text: string, people: People): People {
  const wanted = text.trim().toLowerCase();
  return people.filter(({ nickName, userNo, prettyNo }) =>
    [nickName, userNo, prettyNo ?? ''].some((part) => part.toLowerCase().includes(wanted)),
  );
}

export const isEachChosen = (chosen: Chosen, people: People): boolean =>
  people.length > 0 && people.every((person) => chosen.has(keyOf(person)));

export function toggledOne(chosen: Chosen, person: LiveStreamingPaidSettingsUserItem): Chosen {
  const next = new Set(chosen);
  if (!next.delete(keyOf(person))) next.add(keyOf(person));
  return next;
}

export function toggledAll(chosen: Chosen, people: People): Chosen {
  if (!isEachChosen(chosen, people)) return new Set([...chosen, ...people.map(keyOf)]);
  const next = new Set(chosen);
  for (const person of people) next.delete(keyOf(person));
  return next;
}
