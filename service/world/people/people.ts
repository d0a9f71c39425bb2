import { avatar } from '../../pictures/avatar';
import { postPicture } from '../../pictures/post-picture';
import { cities } from '../cities';
import { worldPart } from '../world';
import { nicknames, signatures } from './nicknames';

export interface Person {
  id: string;
  /** The short number that people tell each other. */
  userNo: number;
  nickName: string;
  /** Null for who hasn't said. */
  sex: 'woman' | 'man' | null;
  /** As `2001-05-17`; empty for who hasn't said, like the next ones. */
  birthDate: string;
  province: string;
  city: string;
  signature: string;
  /** A path on the files' address. */
  avatar: string;
  /** Behind their profile; empty for the usual one. */
  background: string;
  level: number;
}

/** Somebody who has only just come: a name to begin with, and nothing said yet. */
export function newcomer(id: string, userNo: number): Person {
  return {
    id,
    userNo,
    nickName: `用户${String(userNo).slice(-6)}`,
    sex: null,
    birthDate: '',
    province: '',
    city: '',
    signature: '',
    avatar: avatar.path('animal', id),
    background: '',
    level: 1,
  };
}

/** What people like to have behind their profiles. */
const views = ['sea', 'stars', 'mountains', 'city'] as const;

/** Everybody, by id. */
export const people = worldPart('people', ({ random, ids }) => {
  const everybody = random.shuffled(nicknames).map((nickName, at): Person => {
    const id = ids.next();
    const sex = random.chance(0.62) ? 'woman' : 'man';
    const picture = random.pick([sex, sex, sex, 'animal', 'view'] as const);
    const birth = [random.int(1972, 2006), random.int(1, 12), random.int(1, 28)];
    return {
      id,
      userNo: 10_020_000 + at * 137 + random.int(0, 136),
      nickName,
      sex,
      birthDate: birth.map((number) => String(number).padStart(2, '0')).join('-'),
      ...random.pick(cities),
      signature: random.chance(0.85) ? random.pick(signatures) : '',
      avatar: avatar.path(picture, id),
      background: at % 3 === 0 ? '' : postPicture.path(views[at % views.length] ?? 'sea', id),
      // Most people are new or quiet, a few have been around for years.
      level: 1 + Math.floor(59 * random.next() ** 2.4),
    };
  });
  return new Map(everybody.map((person) => [person.id, person]));
});
