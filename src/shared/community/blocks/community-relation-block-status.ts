import { Log } from '@/core/log/log';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import type { CommunityRelationBlockStatusDto } from '@/core/network/api/community/community-relation-api';
import { provideAsyncFamily } from '@/core/state/provider';

export type CommunityRelationBlockStatus = CommunityRelationBlockStatusDto;

const neither: CommunityRelationBlockStatus = { blockedByMe: false, blockedMe: false };

/** Who of the two has blocked the other. When that can't be found out, neither has. Invalidate it after a change. */
export const communityRelationBlockStatusProvider = provideAsyncFamily(
  'communityRelationBlockStatusProvider',
  async (ref, userId: string): Promise<CommunityRelationBlockStatus> => {
    const targetUserId = userId.trim();
    if (!targetUserId) return neither;
    try {
      return (await ref.handle(communityApiProvider).relation.fetchBlockStatus({ targetUserId })) ?? neither;
    } catch (error) {
      Log.w('[communityRelationBlockStatus] 查询拉黑状态失败', error);
      return neither;
    }
  },
  { of: 'account' },
);
