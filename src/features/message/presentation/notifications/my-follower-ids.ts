import { communityApiProvider } from '@/core/network/api/community/community-api';
import { provideAsync } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { communityFollowChangeSignalProvider } from '@/shared/community/follows/community-follow-signals';

/** Who follows the user, as far as the newest hundred go: one question for all rows of a list. */
export const interactionMyFollowerIdsProvider = provideAsync<ReadonlySet<string>>(
  'interactionMyFollowerIdsProvider',
  async (ref) => {
    ref.watch(communityFollowChangeSignalProvider);
    const userId = ref.watch(currentUserIdProvider);
    if (!userId) return new Set();
    const { follow } = ref.container.read(communityApiProvider);
    const people = await follow.pageFollowers({ userId, pageNo: 1, pageSize: 100 });
    return new Set(people.map(({ followerId }) => followerId));
  },
  { of: 'account' },
);
