/*
 * Draws a strip that names the person being answered, with a preview of their words if there is
 * one and a button that gives the reply up. It holds no state: the target comes in as a prop, and
 * a tap only calls `onClear`, so the strip goes once the parent passes another target.
 */
import { pick } from '@/core/l10n/pick';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './comment-reply-banner.module.css';
import type { CommunityCommentReplyTarget } from './community-comment-thread-state';

interface CommentReplyBannerProps {
  readonly replyTarget: CommunityCommentReplyTarget | null;
  readonly onClear: () => void;
}

/** Says whom the composer answers, where the reply will say so too. */
export function CommentReplyBanner({ replyTarget, onClear }: CommentReplyBannerProps) {
  // A target can be set and still draw nothing here, namely when its `mentionActor` is falsy.
  if (!replyTarget?.mentionActor) return null;
  const { replyToName, previewText } = replyTarget;
  return (
    <div className={styles.banner}>
      <div className={styles.text}>
        {pick('回复 ', 'Reply to ')}
        {replyToName}
        {previewText && (
          <span className={styles.preview}>
            {pick('：', ': ')}
            {previewText}
          </span>
        )}
      </div>
      <MvTapSurface
        className={styles.close}
        aria-label={pick('取消回复', 'Cancel the reply')}
        onTap={onClear}
      >
        <MvSvg icon={MvSvgIcon.close} size={16} color="currentColor" />
      </MvTapSurface>
    </div>
  );
}
