import { pick } from '@/core/l10n/pick';
import { cardCover, pictureInWidth } from '@/shared/pictures/card-cover';
import { ListPicture } from '@/shared/pictures/list-picture';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { flightTag } from '@/uikit/flight/use-flight';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { tapTarget } from '@/uikit/tap-surface/tap-target';
import type { CommunityPost } from './community-post';
import styles from './community-post-card.module.css';
import { coverAspectRatio, resolveCoverUrl, resolveWaterfallTitle, titleLines } from './post-card-measures';
import { WaterfallLikeButton } from './waterfall-like-button';

/** As wide as the style sheet makes it on the widest phone. */
const AVATAR = 20;

export interface CommunityPostCardProps {
  readonly post: CommunityPost;
  readonly likeCount: number;
  readonly liked: boolean;
  readonly likeBusy: boolean;
  readonly onLike?: (() => void) | undefined;
  readonly onTap?: (() => void) | undefined;
  /** The finger is down: the time to fetch what the tap opens. */
  readonly onTapDown?: (() => void) | undefined;
  /** Without it the author can't be tapped. */
  readonly onAuthorTap?: (() => void) | undefined;
  /** Names the cover for its flight into the post's page. */
  readonly heroTag?: string | undefined;
}

/** A post in a waterfall: its first picture, how it begins, and who wrote it. */
export function CommunityPostCard({
  post,
  likeCount,
  liked,
  likeBusy,
  onLike,
  onTap,
  onTapDown,
  onAuthorTap,
  heroTag,
}: CommunityPostCardProps) {
  const cover = resolveCoverUrl(post);
  const title = resolveWaterfallTitle(post.content, pick('暂无内容', 'No content yet'));
  return (
    // No button, since it holds some.
    <MvTapSurface className={styles.card} role="article" onTap={onTap} onTapDown={onTapDown}>
      <ListPicture
        className={styles.cover}
        style={{ aspectRatio: coverAspectRatio(post) }}
        url={cover ? cardCover(cover) : ''}
        instead={
          <div className={styles.none}>
            <LineGlyph path="M12 20H88V80H12ZM12 70 36 48 54 66 68 54 88 72M66 36H67" strokeWidth={6} />
          </div>
        }
        {...flightTag(heroTag)}
      />
      <div className={titleLines(post) === 1 ? styles.title : `${styles.title} ${styles.twoLines}`}>
        {title}
      </div>
      <div className={styles.foot}>
        <ListPicture
          className={styles.avatar}
          url={pictureInWidth(post.authorAvatarUrl, AVATAR)}
          instead={<MvSvg icon={MvSvgIcon.defaultAvatar} size="100%" />}
          {...(onAuthorTap && { 'aria-label': pick('头像', 'Avatar'), ...tapTarget({ onTap: onAuthorTap }) })}
        />
        <MvTapSurface className={styles.name} onTap={onAuthorTap}>
          {post.authorNickName}
        </MvTapSurface>
        <WaterfallLikeButton likeCount={likeCount} liked={liked} isBusy={likeBusy} onTap={onLike} />
      </div>
    </MvTapSurface>
  );
}
