/** What the user reads when a comment has been sent, or couldn't be. */
import { globalErrorProvider } from '@/core/errors/global-error';
import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import type { CommunityCommentStatus } from '@/core/network/api/community/community-comment-dto';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import type { ScreenContext } from '@/router/screen-context';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { isGuest } from '../ensure-community-login';

export function showCommunityCommentPublished(screen: ScreenContext, status: CommunityCommentStatus): void {
  MvToast.show(
    screen,
    status === 'pending'
      ? pick('评论已提交，等待审核后公开', 'Comment submitted and waiting for review')
      : pick('评论已发布', 'Comment published'),
  );
}

/** In place of what the repository has reported: the user reads one message, also when they have gone on meanwhile. */
export function showCommunityCommentPublishError(screen: ScreenContext, error: unknown): void {
  // Where a session has ended the login page speaks for itself.
  if (NetworkException.isCancelled(error) || isGuest(screen)) return;
  screen.container.handle(globalErrorProvider).clearError();
  const place = screen.isShown ? screen : null;
  MvToast.show(place, resolveCommunityCommentPublishErrorMessage(error), { type: 'warning' });
}

export function resolveCommunityCommentPublishErrorMessage(error: unknown): string {
  const message = (error instanceof ApiException && userWordsOf(error)) || '';
  if (/重复提交|请勿重复/.test(message))
    return pick(
      '请勿发送重复评论，换句话或稍后再试',
      "Please don't post the same comment again. Try different words or wait a moment",
    );
  if (message) return message;
  return error instanceof NetworkException
    ? pick('网络请求失败，请稍后重试', 'Network request failed, please try again later')
    : pick('评论发送失败，请稍后重试', 'Failed to send comment. Please try again later');
}
