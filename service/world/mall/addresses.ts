/*
 * Keeps each person's addresses in a list of their own and sees to it that no more than one is the
 * default. Every change of that flag to true goes through `makeDefault`, which runs over the
 * stored list, so an address must be stored before it is made the default. The world part gives
 * everybody one or two addresses in their own city, built from the areas.
 */
import type { Ids } from '../ids';
import { people } from '../people/people';
import { realNames } from '../people/real-names';
import { worldPart } from '../world';
import { areas } from './areas';

export interface Address {
  id: string;
  receiver: string;
  mobile: string;
  province: string;
  provinceId: number;
  city: string;
  cityId: number;
  area: string;
  areaId: number;
  /** Street and house. */
  street: string;
  latitude: string;
  longitude: string;
  isDefault: boolean;
}

/** Where people have their parcels sent. At most one address of a person is the default one. */
export class Addresses {
  private readonly all = new Map<string, Address[]>();

  constructor(private readonly ids: Ids) {}

  of(personId: string): readonly Address[] {
    return this.all.get(personId) ?? [];
  }

  find(personId: string, id: string): Address | null {
    return this.of(personId).find((address) => address.id === id) ?? null;
  }

  /** The first one is the default, whatever it says. */
  add(personId: string, address: Omit<Address, 'id'>): void {
    // The new id is written last, so that it wins over one the given object might carry.
    const added = { ...address, id: this.ids.next() };
    this.all.set(personId, [...this.of(personId), added]);
    // The length is taken after storing, so 1 means this is the only address. That also holds for
    // somebody who has removed all earlier ones.
    if (address.isDefault || this.of(personId).length === 1) this.makeDefault(personId, added.id);
  }

  change(personId: string, address: Address): void {
    // The given object itself takes the old one's place in the list, and `makeDefault` may then
    // write to it.
    this.all.set(
      personId,
      this.of(personId).map((before) => (before.id === address.id ? address : before)),
    );
    if (address.isDefault) this.makeDefault(personId, address.id);
  }

  remove(personId: string, id: string): void {
    // No other address moves up when the default one goes; the person then has none until one is
    // chosen.
    this.all.set(
      personId,
      this.of(personId).filter((address) => address.id !== id),
    );
  }

  makeDefault(personId: string, id: string): void {
    // Sets one flag and clears the others in a single pass. The id has to be among the person's
    // own, since any other leaves them without a default.
    for (const address of this.of(personId)) address.isDefault = address.id === id;
  }
}

const streets = ['梧桐路', '春晓街', '望江路', '桂花巷', '书院街', '和平里', '杨柳青路', '云锦路', '海棠街'];

export const addresses = worldPart('addresses', ({ world, random, ids }) => {
  const all = new Addresses(ids);
  const everywhere = world.get(areas);
  for (const person of world.get(people).values()) {
    // The level matters: a municipality and its one city share a name, and only the city has
    // districts right below it.
    const city = everywhere.find(({ name, level }) => level === 2 && name === person.city);
    const province = everywhere.find(({ id }) => id === city?.parentId);
    if (!city || !province) throw new Error(`${person.city} is nowhere`);
    // About three in ten people get a second address. The default comes first, and the second
    // leaves it so.
    for (const isDefault of random.chance(0.3) ? [true, false] : [true]) {
      const area = random.pick(everywhere.filter(({ parentId }) => parentId === city.id));
      // The fixed 0 stands between floor and room: 12, 3, 7 and 2 give 12号3栋702室.
      const house = `${random.int(1, 199)}号${random.int(1, 18)}栋${random.int(1, 30)}0${random.int(1, 6)}室`;
      all.add(person.id, {
        receiver: `${world.get(realNames).get(person.id)?.[0]}${person.sex === 'woman' ? '女士' : '先生'}`,
        mobile: `138001380${random.int(10, 99)}`,
        province: province.name,
        provinceId: province.id,
        city: city.name,
        cityId: city.id,
        area: area.name,
        areaId: area.id,
        street: `${random.pick(streets)}${house}`,
        latitude: '',
        longitude: '',
        isDefault,
      });
    }
  }
  return all;
});
