import { pick } from '@/core/l10n/pick';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import type {
  CommunityFavoriteApi,
  CommunityFavoriteStatus,
} from '@/core/network/api/community/community-favorite-api';
import type { CommunityTarget } from '@/core/network/api/community/community-target';
import { provide } from '@/core/state/provider';
import { CommunityCalls } from '../community-calls';

export class CommunityFavoriteRepositoryImpl {
  constructor(
    private readonly api: CommunityFavoriteApi,
    private readonly calls: CommunityCalls,
  ) {}

  /** `status` is what shall be, not a switch. */
  operateFavorite(target: CommunityTarget, status: CommunityFavoriteStatus) {
    return this.calls.make(
      {
        name: '社区收藏',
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
    new CommunityFavoriteRepositoryImpl(ref.handle(communityApiProvider).favorite, new CommunityCalls(ref)),
  { keep: 'app' },
);
