/*
 * Opens the community's report sheet for the other person in a private chat, turning their user id
 * into a report target and passing 'privateChat' along.
 */
import { CommunityTarget } from '@/core/network/api/community/community-target';
import type { ScreenContext } from '@/router/screen-context';
import { showCommunityUserReportSheet } from '@/shared/community/reports/show-community-user-report-sheet';

/** Ends when the sheet is closed. */
export function showPrivateChatUserReportSheet(screen: ScreenContext, peerUserId: string): Promise<void> {
  return showCommunityUserReportSheet(screen, CommunityTarget.user(peerUserId), 'privateChat');
}
