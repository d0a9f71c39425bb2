/*
 * Offers the share sheet for a post and sees the viewer's choice through. The sheet resolves to a
 * share channel or a named action, and each result is handed to one function: sharing, link
 * copying, deletion or the report sheet. Their promises are returned or awaited, so the flow stays
 * pending while the chosen function runs.
 */
import { sleep } from '@/core/async/sleep';
import { pick } from '@/core/l10n/pick';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import type { ScreenContext } from '@/router/screen-context';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import { showCommunityUserReportSheet } from '@/shared/community/reports/show-community-user-report-sheet';
import { showSharedShareSheet } from '@/shared/share/shared-share-sheet';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { deleteOwnCommunityPost } from './delete-own-community-post';
import { copyCommunityPostShareLink, shareCommunityPostToWechat } from './post-share';

const SHEET_CLOSES_MS = 200;

interface Options {
  readonly isOwnPost: boolean;
  /** The post is gone: so must be its page. */
  readonly leave: () => void;
}

/** All that can be done with a post besides reading it; ends when the choice has been carried out. */
export async function openCommunityPostDetailShareFlow(
  screen: ScreenContext,
  post: CommunityPost,
  { isOwnPost, leave }: Options,
): Promise<void> {
  // The sheet's last entry depends on ownership. The const assertion keeps the action as a
  // literal, so it fits the union that the sheet is typed with.
  const last = isOwnPost
    ? ({ action: 'delete', label: pick('删除', 'Delete'), icon: AppSvgIcon.icDelete } as const)
    : ({ action: 'report', label: pick('举报', 'Report'), icon: AppSvgIcon.icReport } as const);
  const choice = await showSharedShareSheet<'copyLink' | 'delete' | 'report'>(screen, {
    friendLabel: pick('微信好友', 'WeChat'),
    momentsLabel: pick('朋友圈', 'Moments'),
    actions: [
      { action: 'copyLink', label: pick('复制链接', 'Copy link'), icon: AppSvgIcon.icCopyLink },
      last,
    ],
  });
  if (!choice || !screen.isShown) return;
  // Channels are dealt with first; what remains is a choice that carries an action.
  if (choice.kind === 'channel') return shareCommunityPostToWechat(screen, post, choice.channel);
  if (choice.action === 'copyLink') return copyCommunityPostShareLink(screen, post);
  if (choice.action === 'delete') return deleteOwnCommunityPost(screen, post, leave);
  // Deletion does this wait inside its own function, so only the report branch waits here. The
  // screen may go during the pause, which is why it is checked again.
  await sleep(SHEET_CLOSES_MS);
  if (screen.isShown) await showCommunityUserReportSheet(screen, CommunityTarget.post(post.postId.trim()));
}
