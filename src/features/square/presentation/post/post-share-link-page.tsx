/*
 * Turns the optional post id of a link into the post's page, or into a notice when the id is
 * absent or blank.
 */
import { pick } from '@/core/l10n/pick';
import type { PageProps } from '@/router/page-route';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { CommunityPostDetailPage } from './community-post-detail-page';

/** The post that a shared link leads to, if it leads to one. */
export function PostShareLinkPage({ params: { postId }, location }: PageProps<{ postId?: string }>) {
  // No extra is passed, so the page has no post from a list to start with.
  if (postId?.trim())
    return <CommunityPostDetailPage params={{ postId }} extra={undefined} location={location} />;
  const message = pick('分享链接无效', 'This share link is invalid.');
  return <MvAppScaffold body={<EmptyView message={message} />} />;
}
