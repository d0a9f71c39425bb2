/*
 * Keeps the types on offer and the chosen code in one state, which the tag bar, the live page and
 * the room cards read. A load may bring several versions of the options, each replacing the one
 * before, while choosing changes nothing but the code. A failed load leaves an error behind, and
 * the network's recovery then starts another.
 */
import { Log } from '@/core/log/log';
import type { HomeLiveTypeOptionDto } from '@/core/network/api/home/home-api';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Controller, provideController } from '@/core/state/provider';
import { useWatch } from '@/core/state/react-binding';
import { homeRepositoryProvider } from '../../data/home-repository';

export interface HomeLiveTabState {
  readonly options: readonly HomeLiveTypeOptionDto[];
  /** Null for the hottest rooms of all types. */
  readonly selectedCode: number | null;
  /**
   * True from the start and again with each load; the first version ends it, even if more follow.
   */
  readonly isLoading: boolean;
  readonly hasError: boolean;
}

/** The types of live rooms to choose from, and the chosen one. */
export class HomeLiveTabController extends Controller<HomeLiveTabState> {
  protected override build(): HomeLiveTabState {
    this.ref.listen(networkReachabilityRecoveryProvider, () => {
      if (this.state.hasError) void this.loadLiveTypes();
    });
    return { options: [], selectedCode: null, isLoading: true, hasError: false };
  }

  protected override start(): void {
    void this.loadLiveTypes();
  }

  /** Never fails: without types there are still the hottest rooms. */
  async loadLiveTypes(forceRefresh = false): Promise<void> {
    // Options and choice stay as they are, so the tags don't vanish during a reload.
    this.patch({ isLoading: true, hasError: false });
    try {
      const versions = this.ref.handle(homeRepositoryProvider).watchHomeLiveTypeOptions({ forceRefresh });
      for await (const options of versions) {
        if (!this.ref.isCurrent) return;
        // A choice lasts only while its code is on offer: with 3 chosen, options 1 and 3 keep it,
        // options 1 and 2 turn it into null, the hottest rooms.
        this.update(({ selectedCode }) => ({
          options,
          selectedCode: options.some(({ code }) => code === selectedCode) ? selectedCode : null,
          isLoading: false,
          hasError: false,
        }));
      }
    } catch (error) {
      Log.w('[Home] no live types', error);
      // The choice goes along with the options, or a code without a tag would go on filtering the
      // rooms.
      if (this.ref.isCurrent)
        this.state = { options: [], selectedCode: null, isLoading: false, hasError: true };
    }
  }

  selectLiveType(code: number): void {
    this.update((now) => (now.selectedCode === code ? now : { ...now, selectedCode: code }));
  }

  selectHot(): void {
    this.update((now) => (now.selectedCode === null ? now : { ...now, selectedCode: null }));
  }
}

export const homeLiveTabControllerProvider = provideController(
  'homeLiveTabControllerProvider',
  () => new HomeLiveTabController(),
  { keep: 'app' },
);

/** Names the type of a live room, as far as it is known. */
export function useLiveTypes(): (room: { readonly category: number }) => string | undefined {
  // Undefined for a code that isn't among the options, and so for all of them after a failed load.
  const options = useWatch(homeLiveTabControllerProvider, (state) => state.options);
  return ({ category }) => options.find(({ code }) => code === category)?.label;
}
