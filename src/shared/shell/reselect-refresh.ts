/** A tab that is tapped while it is shown asks its page to refresh. Who listens acts on each change. */
import { Controller, provideController } from '@/core/state/provider';

const kept = { keep: 'app' } as const;

export class ReselectRefresh extends Controller<number> {
  protected override build(): number {
    return 0;
  }

  bump(): void {
    this.update((count) => count + 1);
  }
}

/** `counter` makes each request a new one, also for the same tab. */
export interface IndexedTabRefreshSignal {
  readonly index: number;
  readonly counter: number;
}

export class SubTabReselectRefresh extends Controller<IndexedTabRefreshSignal> {
  protected override build(): IndexedTabRefreshSignal {
    return { index: 0, counter: 0 };
  }

  /** `index`: the sub-tab whose page is to refresh. */
  bump(index: number): void {
    this.update(({ counter }) => ({ index, counter: counter + 1 }));
  }
}

export const homeBranchReselectRefreshProvider = provideController(
  'homeBranchReselectRefreshProvider',
  () => new ReselectRefresh(),
  kept,
);
export const squareBranchReselectRefreshProvider = provideController(
  'squareBranchReselectRefreshProvider',
  () => new ReselectRefresh(),
  kept,
);
/** Whoever knows that the lists of live rooms are out of date bumps it. */
export const homeHotLiveGridRefreshProvider = provideController(
  'homeHotLiveGridRefreshProvider',
  () => new ReselectRefresh(),
  kept,
);
export const homeSubTabReselectRefreshProvider = provideController(
  'homeSubTabReselectRefreshProvider',
  () => new SubTabReselectRefresh(),
  kept,
);
export const squareSubTabReselectRefreshProvider = provideController(
  'squareSubTabReselectRefreshProvider',
  () => new SubTabReselectRefresh(),
  kept,
);
