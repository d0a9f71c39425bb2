/*
 * Holds the user's clubs and reads them in two ways. The base class gets its list from `load`,
 * whose failure is passed on, while `refreshSilently` goes through `read`, which replaces the
 * state only once there is an answer and logs a failure. Callers may therefore drop the promise of
 * a refresh, as the join action does.
 */
import { freshReadings } from '@/core/async/fresh-readings';
import { Log } from '@/core/log/log';
import type { FanClubMyItemDto } from '@/core/network/api/fan-club/fan-club-dto';
import { AsyncValue } from '@/core/state/async-value';
import { AsyncController, provideController } from '@/core/state/provider';
import { fanClubRepositoryProvider } from './fan-club-repository';

export class FanClubMyList extends AsyncController<readonly FanClubMyItemDto[]> {
  private readonly readings = freshReadings(() => this.read());

  protected override load(): Promise<readonly FanClubMyItemDto[]> {
    // The repository takes what is asked first and how second; this list asks for nothing in
    // particular, hence `undefined`.
    return this.ref.handle(fanClubRepositoryProvider).getMyFanClubs(undefined);
  }

  /** What is shown stays until there is an answer. Never fails. */
  async refreshSilently(): Promise<void> {
    // During the first load this returns at once, without waiting for the list.
    if (this.state.status !== 'loading') await this.readings();
  }

  private async read(): Promise<void> {
    const repository = this.ref.container.handle(fanClubRepositoryProvider);
    try {
      // The state is set after the await, so a failed call leaves the old list in place.
      this.state = AsyncValue.data(await repository.getMyFanClubs(undefined, { silent: true }));
    } catch (error) {
      Log.w('[FanClubMyList] 静默刷新 /my 失败', error);
    }
  }
}

/** The clubs that the user is or was a member of. */
export const fanClubMyListProvider = provideController('fanClubMyListProvider', () => new FanClubMyList(), {
  keep: 'account',
});
