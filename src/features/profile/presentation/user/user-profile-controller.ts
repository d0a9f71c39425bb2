/*
 * Loads a profile in two steps: a kept copy, if there is one, is shown while still marked as
 * loading, and the service's answer then replaces it. start sets off the first read, and read can
 * be called again to retry. Fresh answers go back to the seen profiles for the next opening.
 */
import { AsyncValue } from '@/core/state/async-value';
import { Controller, provideControllerFamily } from '@/core/state/provider';
import { CurrentUserProfile } from '@/shared/account/current-user-profile';
import { communityAuthorFollowSeedProvider } from '@/shared/community/follows/community-author-follow-seeds';
import { LONG_AGO } from '@/shared/community/moments';
import { authRepositoryProvider } from '@/shared/ports/auth';
import { seenProfilesProvider } from '../../data/seen-profiles';

/** Somebody's profile: as it was seen last, and then as the service has it. */
export class UserProfileController extends Controller<AsyncValue<CurrentUserProfile>> {
  constructor(private readonly userId: string) {
    super();
  }

  protected override build(): AsyncValue<CurrentUserProfile> {
    // Data from before a rebuild is carried over, so what was shown needn't vanish while it is
    // read again.
    return AsyncValue.loading(this.ref.previous?.data);
  }

  protected override start(): void {
    void this.read();
  }

  /** What is shown stays when it can't be read again. */
  async read(): Promise<void> {
    const { userId, ref } = this;
    const { container } = ref;
    const seenProfiles = container.read(seenProfilesProvider);
    this.update(({ data }) => AsyncValue.loading(data));
    // Asked before the kept copy is awaited, so that the two run side by side and the request
    // isn't held up.
    const reading = container.read(authRepositoryProvider).getUserHomePage(userId);
    const { home: seen, relation } = await seenProfiles.of(userId);
    // Ends the read if the controller was superseded during the await, before a seed or the state
    // is touched.
    if (!ref.isCurrent) return;
    if (relation) container.handle(communityAuthorFollowSeedProvider(userId)).learn(relation, LONG_AGO);
    // Data that is already there wins over the kept copy, which only fills an empty state.
    if (seen) this.update(({ data }) => AsyncValue.loading(data ?? CurrentUserProfile.ofHomePage(seen)));
    try {
      const home = await reading;
      // An empty answer becomes an error, so it takes the same way out as a failed call.
      if (!home) throw new Error(`User ${userId} has no home page`);
      this.state = AsyncValue.data(CurrentUserProfile.ofHomePage(home));
      seenProfiles.keep(userId, { home });
    } catch (error) {
      // The repository has told the user.
      this.update(({ data }) => (data ? AsyncValue.data(data) : AsyncValue.error(error)));
    }
  }
}

export const userProfileControllerProvider = provideControllerFamily(
  'userProfileControllerProvider',
  (userId: string) => new UserProfileController(userId),
);
