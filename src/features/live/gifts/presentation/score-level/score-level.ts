import { Log } from '@/core/log/log';
import { levelApiProvider, type ScoreLevelInfoDto } from '@/core/network/api/user/level-api';
import { AsyncValue } from '@/core/state/async-value';
import { AsyncController, provideController } from '@/core/state/provider';
import { resolveBandProgress } from '@/shared/badges/resolve-band-progress';

/** The user's level, which grows with every gift before the service says so. */
export class ScoreLevel extends AsyncController<ScoreLevelInfoDto | null> {
  protected override load(): Promise<ScoreLevelInfoDto | null> {
    return this.fetch();
  }

  /** What was given makes grow. A new level is the service's to grant, and what it says then counts, whatever was reckoned here. */
  applyGiftExp(growth: number): void {
    const { data } = this.state;
    const next = data && resolveBandProgress(data).next;
    if (!next || growth <= 0) return;
    const totalGrowth = Math.max(data.totalGrowth ?? 0, 0) + growth;
    this.state = AsyncValue.data({ ...data, totalGrowth });
    if (next.missing <= growth) void this.reconcileWithServer({ always: true });
  }

  /** Takes the service's word, unless it hasn't counted the latest gifts yet. */
  async reconcileWithServer({ always = false } = {}): Promise<void> {
    try {
      const fresh = await this.fetch();
      if (always || (fresh?.totalGrowth ?? 0) >= (this.state.data?.totalGrowth ?? 0))
        this.state = AsyncValue.data(fresh);
    } catch (error) {
      Log.w('[ScoreLevel] the level stays as it is', error);
    }
  }

  private fetch(): Promise<ScoreLevelInfoDto | null> {
    return this.ref.container.read(levelApiProvider).getScoreLevelInfo();
  }
}

export const scoreLevelProvider = provideController('scoreLevel', () => new ScoreLevel(), {
  keep: 'account',
});
