import type { CSSProperties } from 'react';
import { pick } from '@/core/l10n/pick';
import { cardCover } from '@/shared/pictures/card-cover';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { flightTag } from '@/uikit/flight/use-flight';
import { w } from '@/uikit/foundation/design-units';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { CommunityPost } from './community-post';
import styles from './community-post-card.module.css';
import { coverAspectRatio, resolveCoverUrl, resolveWaterfallTitle, titleLines } from './post-card-measures';
import { WaterfallLikeButton } from './waterfall-like-button';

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
      <div className={styles.cover} style={{ aspectRatio: coverAspectRatio(post) }} {...flightTag(heroTag)}>
        {cover ? (
          <MvNetImage url={cardCover(cover)} width="100%" height="100%" ahead />
        ) : (
          <div className={styles.none}>
            <LineGlyph path="M12 20H88V80H12ZM12 70 36 48 54 66 68 54 88 72M66 36H67" strokeWidth={6} />
          </div>
        )}
      </div>
      <div className={styles.text}>
        <div className={styles.title} style={{ '--lines': titleLines(title) } as CSSProperties}>
          {title}
        </div>
        <div className={styles.foot}>
          <MvAvatar
            url={post.authorAvatarUrl}
            size={w(18)}
            placeholder={null}
            errorView={<MvSvg icon={MvSvgIcon.defaultAvatar} size="100%" />}
            {...(onAuthorTap && { onTap: onAuthorTap })}
          />
          <MvTapSurface className={styles.name} onTap={onAuthorTap}>
            {post.authorNickName}
          </MvTapSurface>
          <WaterfallLikeButton likeCount={likeCount} liked={liked} isBusy={likeBusy} onTap={onLike} />
        </div>
      </div>
    </MvTapSurface>
  );
}
