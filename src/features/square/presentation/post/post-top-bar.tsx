/*
 * Lays out the bar above a post: a back button, the author's picture and name, a follow button and
 * a share button. Leaving and sharing are handed to the parent's callbacks, while a tap on the
 * author goes to the profile from the current screen. The trimmed author id runs through all of
 * it: it is the target of the profile, the name of last resort and a condition for the follow
 * button.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { CommunityFollowAction } from '@/shared/community/follows/community-follow-action';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { h, sp, w } from '@/uikit/foundation/design-units';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { MvBackButton } from '@/uikit/navigation/back-button/mv-back-button';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './post-top-bar.module.css';

interface PostTopBarProps {
  readonly post: CommunityPost;
  readonly isOwnPost: boolean;
  readonly onLeave: () => void;
  readonly onShare: () => void;
}

/**
 * The look of the follow button once the author is followed. It stands outside the component, so
 * each render passes the same object.
 */
const grey = { textColor: '#333', borderColor: '#d9d9d9' };

/** The way back, who wrote the post, and what can be done with it. */
export function PostTopBar({ post, isOwnPost, onLeave, onShare }: PostTopBarProps) {
  const screen = useScreen();
  // Trimmed before use, so an id of blanks alone counts as none and the follow button is left out.
  const authorId = post.authorId.trim();
  return (
    <div className={styles.bar}>
      <MvBackButton onPressed={onLeave} />
      <MvTapSurface className={styles.author} onTap={() => AppRouteFacade.pushUserProfile(screen, authorId)}>
        <MvAvatar url={post.authorAvatarUrl} size={w(32)} />
        <span className={styles.name}>{post.authorNickName.trim() || authorId}</span>
      </MvTapSurface>
      {authorId && !isOwnPost && (
        <CommunityFollowAction
          authorId={authorId}
          initialStatus={post.authorFollowStatus}
          size="small"
          height={h(24)}
          showLoading
          confirmUnfollow
          style={{
            backgroundColor: '#fff',
            borderWidth: 0.5,
            padding: `0 ${w(8)}`,
            textStyle: { fontSize: sp(12), fontWeight: 400 },
          }}
          notFollowing={{ textColor: mvAccent, borderColor: mvAccent, width: pick(w(52), w(70)) }}
          following={grey}
        />
      )}
      <MvTapSurface className={styles.share} aria-label={pick('分享', 'Share')} onTap={onShare}>
        <MvSvg icon={AppSvgIcon.icLiveShare} size={w(30)} />
      </MvTapSurface>
    </div>
  );
}
