/*
 * Checks what the parts of a world rest on: a reset brings back the same content, names don't
 * clash, parts made at once miss later changes, and a circle of needs is reported. The first two
 * tests run over the parts found from this folder.
 */
import { describe, expect, it } from 'vitest';
import { foundIn, hasMembers } from '../found-in';
import { rooms } from './live/rooms';
import { people } from './people/people';
import { World, type WorldPart, worldPart } from './world';

const parts = await foundIn(new URL('./', import.meta.url), hasMembers<WorldPart>('name', 'make'));

/**
 * The order decides which part is asked for, and so made, first; the comparison goes by name.
 */
const everything = (world: World, order = parts) =>
  new Map(order.map((part) => [part.name, JSON.stringify(world.get(part), written)]));

/** JSON has no words for these. */
function written(_: string, value: unknown): unknown {
  if (value instanceof Map || value instanceof Set) return [...value];
  // A bare bigint would make `JSON.stringify` throw, and a function would drop out of its object
  // unseen.
  return typeof value === 'bigint' || typeof value === 'function' ? String(value) : value;
}

describe('The world', () => {
  it('is the same after a reset, byte for byte, in whatever order its parts are made', () => {
    const world = new World(1_700_000_000_000);
    const before = everything(world);
    world.get(people).clear();
    for (const room of world.get(rooms).values()) room.heat++;
    world.reset();
    expect(everything(world, parts.toReversed())).toEqual(before);
  });

  // A world keeps its parts by name, so a second part of the same name would be answered with the
  // first one's content.
  it('has parts with names of their own', () => {
    expect(new Set(parts.map((part) => part.name)).size).toBe(parts.length);
  });

  // Above 2^53 a number skips integers: '9007199254740993' comes back as 9007199254740992. An id
  // that survives the trip unchanged fails the test.
  it('gives everybody a name and an identifier that no plain number holds', () => {
    const everybody = [...new World().get(people).values()];
    expect(everybody.length).toBeGreaterThan(120);
    expect(new Set(everybody.map((person) => person.nickName)).size).toBe(everybody.length);
    for (const { id } of everybody) expect(String(BigInt(Number(id)))).not.toBe(id);
  });

  it('makes no part late from others that have changed', () => {
    const guests = worldPart('guests', () => ['Anna']);
    const greeting = worldPart('greeting', ({ world }) => `Hello ${world.get(guests)}`);
    const world = new World(0, [guests, greeting]);
    world.get(guests).push('Ben');
    expect(world.get(greeting)).toBe('Hello Anna');
    world.reset();
    expect(world.get(guests)).toEqual(['Anna']);
  });

  it('says which parts need each other', () => {
    const egg: WorldPart<number> = worldPart('egg', ({ world }) => world.get(hen));
    const hen: WorldPart<number> = worldPart('hen', ({ world }) => world.get(egg));
    expect(() => new World().get(egg)).toThrow('egg → hen → egg');
  });
});
