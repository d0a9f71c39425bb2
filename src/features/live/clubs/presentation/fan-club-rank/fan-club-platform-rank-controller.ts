/*
 * Keeps the clubs of each period and the period that is selected. The first load asks for the day;
 * after it, entering, selecting and a returning connection all lead to `show`, which turns the
 * selection first and fetches second. Answers are merged into the state as it is when they arrive,
 * so overlapping requests touch only the list of their own period.
 */
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { AsyncValue } from '@/core/state/async-value';
import { AsyncController, provideController } from '@/core/state/provider';
import { FanClubClubRankItem } from '@/shared/fan-club/fan-club-club-rank-item';
import type {
  FanClubPlatformRankPeriod,
  FanClubPlatformRankState,
} from '@/shared/fan-club/fan-club-platform-rank-state';
import { fanClubRepositoryProvider } from '@/shared/fan-club/fan-club-repository';

/**
 * The rank of all fan clubs. What has been seen once is shown at once again, and asked for anew behind it; a failure
 * there leaves it as it is.
 */
export class FanClubPlatformRankController extends AsyncController<FanClubPlatformRankState> {
  /**
   * The first entry finds the clubs of the load and needn't ask for them twice; later entries
   * always ask.
   */
  private wasEntered = false;

  protected override build(): AsyncValue<FanClubPlatformRankState> {
    // Without a connection no club seems to have a rank.
    this.ref.listen(networkReachabilityRecoveryProvider, () => {
      // Only an empty list on the selected period is asked for again. An undefined one is still on
      // its way.
      const { selectedPeriod, rankItemsByPeriod } = this.state.data ?? {};
      if (selectedPeriod && rankItemsByPeriod?.[selectedPeriod]?.length === 0) void this.show(selectedPeriod);
    });
    return super.build();
  }

  protected override async load(): Promise<FanClubPlatformRankState> {
    // A failure counts as an empty list, not as an error, so the listener above can make up for
    // it.
    return { selectedPeriod: 'daily', rankItemsByPeriod: { daily: (await this.fetch('daily')) ?? [] } };
  }

  /** The page has opened, on this period or on the one that was shown last. */
  async enterPlatformRankPage(period: FanClubPlatformRankPeriod | undefined): Promise<void> {
    const isFresh = !this.wasEntered;
    this.wasEntered = true;
    // `change` does nothing without data, so the load has to end first.
    const { selectedPeriod } = await this.ref.container.future(fanClubPlatformRankControllerProvider);
    if (isFresh) await this.selectPeriod(period ?? selectedPeriod);
    else await this.show(period ?? selectedPeriod);
  }

  async selectPeriod(period: FanClubPlatformRankPeriod): Promise<void> {
    if (this.state.data && this.state.data.selectedPeriod !== period) await this.show(period);
  }

  private async show(period: FanClubPlatformRankPeriod): Promise<void> {
    this.change((state) => ({ ...state, selectedPeriod: period }));
    const items = await this.fetch(period);
    // Null falls back on the known clubs, but an empty answer replaces them.
    this.change(({ rankItemsByPeriod: known, ...state }) => ({
      ...state,
      rankItemsByPeriod: { ...known, [period]: items ?? known[period] ?? [] },
    }));
  }

  private async fetch(period: FanClubPlatformRankPeriod): Promise<readonly FanClubClubRankItem[] | null> {
    try {
      const rank = await this.ref.container.handle(fanClubRepositoryProvider).getPlatformClubRank(period);
      return rank.map(FanClubClubRankItem.of);
    } catch {
      return null;
    }
  }

  private change(how: (state: FanClubPlatformRankState) => FanClubPlatformRankState): void {
    this.update((now) => (now.data ? AsyncValue.data(how(now.data)) : now));
  }
}

export const fanClubPlatformRankControllerProvider = provideController(
  'fanClubPlatformRankControllerProvider',
  () => new FanClubPlatformRankController(),
  { keep: 'account' },
);
