import { type ReactNode, useRef } from 'react';
import { cubicBezier } from '@/core/motion/cubic-bezier';
import { useProgress } from '@/router/use-screen';
import { communityPostCoverHeroTag } from '@/shared/community/posts/community-post-cover-hero-tag';
import type { CommunityPostDetailExtra } from '@/shared/routes/square-routes';
import { useFlight } from '@/uikit/flight/use-flight';
import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import { flyPost } from './fly-post';
import { initialPostOf } from './initial-post';
import { communityPostDetailImageUrls, mediaAspectRatio } from './post-layout';
import styles from './post-page-frame.module.css';

const ease = cubicBezier(0.42, 0, 0.58, 1);
const SCRIM = 0.4;

interface PostPageFrameProps {
  readonly params: { readonly postId: string };
  readonly extra: CommunityPostDetailExtra | undefined;
  readonly children: ReactNode;
}

/**
 * The way of a post's page in and out: its cover flies from the card and back, also under a finger. Where no card is
 * to be seen, the page fades. It is there before the page, for which a flight couldn't wait.
 */
export function PostPageFrame({ params: { postId }, extra, children }: PostPageFrameProps) {
  const scrim = useRef<HTMLDivElement>(null);
  const body = useRef<HTMLDivElement>(null);
  const sky = useRef<HTMLDivElement>(null);
  const arrival = {
    // The page's own, once there is a page.
    get current() {
      return body.current?.querySelector<HTMLElement>('[data-arrival]') ?? null;
    },
  };
  const post = initialPostOf(postId, extra);
  const [cover] = post ? communityPostDetailImageUrls(post) : [];

  useProgress((progress) => {
    const isMoving = progress < 1;
    const shown = ease(progress);
    if (scrim.current) scrim.current.style.opacity = isMoving ? String(shown * SCRIM) : '0';
    if (!body.current) return;
    body.current.style.opacity = isMoving ? String(shown) : '';
    if (isMoving) return;
    body.current.style.transform = '';
    body.current.style.clipPath = '';
    delete body.current.dataset.flying;
  });

  useFlight({
    tag:
      extra && cover && !screenMetrics.value.reducedMotion
        ? communityPostCoverHeroTag(postId, extra.source)
        : null,
    space: sky,
    arrival,
    curve: ease,
    launch(card, space) {
      if (!body.current || !arrival.current) return null;
      const shuttle = flyPost({ card, arrival: arrival.current, page: body.current, space });
      // The page may take the place of its first drawing on the way.
      if (shuttle) body.current.dataset.flying = '';
      return shuttle;
    },
  });

  return (
    <div className={styles.frame}>
      <div ref={scrim} className={styles.scrim} />
      <div ref={body} className={styles.body}>
        {children || (
          <div className={styles.early}>
            {post && (
              <div data-arrival style={{ aspectRatio: mediaAspectRatio(post) }}>
                {cover && <img className={styles.cover} src={resolveImageUrl(cover)} alt="" />}
              </div>
            )}
          </div>
        )}
      </div>
      <div ref={sky} className={styles.sky} />
    </div>
  );
}
