import { type Cancel, clock } from '@/core/async/clock';
import { Random } from '../random';
import { Ids } from './ids';

/**
 * All that the service knows and remembers: one community, made by code, the same after each start and each reset.
 *
 * Every feature adds a part in a file of its own beside this one, and reads the others with `world.get`. A part is made
 * from a seed of its own; so that the order doesn't matter, its making reads other parts but changes none. What happens
 * later changes the parts themselves, and lives until the next reset.
 */
export class World {
  private readonly parts = new Map<string, unknown>();
  private readonly making: string[] = [];
  private readonly runs = new Set<{ begin: () => Cancel; end: Cancel }>();

  /**
   * `birth` is the moment at which the community stands as it was made; everything before it is its past. The parts in
   * `atOnce` are made there and then: one made later would be made from others that have changed since. The rest are
   * made when they are first asked for. In a lively world people do things by themselves; tests want them to stand still.
   */
  constructor(
    readonly birth: number = clock.now(),
    private readonly atOnce: readonly WorldPart[] = [],
    readonly isLively = false,
  ) {
    this.reset();
  }

  get<T>(part: WorldPart<T>): T {
    if (!this.parts.has(part.name)) this.parts.set(part.name, this.make(part));
    return this.parts.get(part.name) as T;
  }

  reset(): void {
    for (const run of this.runs) run.end();
    this.parts.clear();
    for (const part of this.atOnce) this.get(part);
    for (const run of this.runs) run.end = run.begin();
  }

  /** For whatever changes the world by itself: it begins now and afresh after each reset, until the answered function is called. */
  run(begin: () => Cancel): Cancel {
    const run = { begin, end: begin() };
    this.runs.add(run);
    return () => {
      this.runs.delete(run);
      run.end();
    };
  }

  private make<T>(part: WorldPart<T>): T {
    const { name } = part;
    if (this.making.includes(name))
      throw new Error(`Parts of the world need each other: ${[...this.making, name].join(' → ')}`);
    this.making.push(name);
    try {
      return part.make({ world: this, random: new Random(name), ids: new Ids(name) });
    } finally {
      this.making.pop();
    }
  }
}

export interface Seed {
  world: World;
  random: Random;
  ids: Ids;
}

export interface WorldPart<T = unknown> {
  name: string;
  make(seed: Seed): T;
}

export function worldPart<T>(name: string, make: (seed: Seed) => T): WorldPart<T> {
  return { name, make };
}
