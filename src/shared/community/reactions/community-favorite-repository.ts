/*
 * Sends the viewer's favourite of a community target to the service. The provider builds the
 * repository from the favourite part of the community API and a `ServiceCalls` tied to its own
 * ref, and keeps it for the whole app.
 */
import { pick } from '@/core/l10n/pick';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import type {
  CommunityFavoriteApi,
  CommunityFavoriteStatus,
} from '@/core/network/api/community/community-favorite-api';
import type { CommunityTarget } from '@/core/network/api/community/community-target';
import { ServiceCalls } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';

export class CommunityFavoriteRepositoryImpl {
  constructor(
    private readonly api: CommunityFavoriteApi,
    private readonly calls: ServiceCalls,
  ) {}

  /** `status` is what shall be, not a switch. */
  operateFavorite(target: CommunityTarget, status: CommunityFavoriteStatus) {
    // The request goes in as a function, so that `make` runs it. Both texts are picked at each
    // call, not once when the module loads.
    return this.calls.make(
      {
        name: '社区收藏',
        isAct: true,
        message: pick('收藏失败，请稍后重试', 'The favourite didn’t go through, please try again later'),
        empty: pick('收藏操作无有效返回', 'The favourite didn’t go through'),
      },
      () => this.api.operateFavorite({ target, status }),
    );
  }
}

export const communityFavoriteRepositoryProvider = provide(
  'communityFavoriteRepositoryProvider',
  (ref) =>
    new CommunityFavoriteRepositoryImpl(ref.handle(communityApiProvider).favorite, new ServiceCalls(ref)),
  { keep: 'app' },
);
