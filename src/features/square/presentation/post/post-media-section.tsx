/*
 * Shows a post's pictures in a carousel, or a drawn glyph when there are none; a counter and dots
 * join in from two pictures on. The carousel reports each page change into the index state, from
 * which the counter, the dots and the landing mark for the card's cover are derived. The room
 * takes its shape from the post's data, so it doesn't wait for a picture to load.
 */
import { memo, useState } from 'react';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import { cardCover } from '@/shared/pictures/card-cover';
import { MvCarouselImageSource } from '@/uikit/common/carousel/carousel-pictures';
import { MvCarousel } from '@/uikit/common/carousel/mv-carousel';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { flightTag } from '@/uikit/flight/use-flight';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { CarouselDots } from './carousel-dots';
import { communityPostDetailImageUrls, mediaAspectRatio } from './post-layout';
import styles from './post-media-section.module.css';

/** The post's pictures, one at a time. */
export const PostMediaSection = memo(function PostMediaSection({ post }: { readonly post: CommunityPost }) {
  const urls = communityPostDetailImageUrls(post);
  const [index, setIndex] = useState(0);
  // The kept index can outlast a longer list when the post is replaced: index 3 with two pictures
  // left gives min(3, 1) = 1. With no pictures, the inner max turns -1 into 0, so the empty box
  // still carries the landing mark.
  const shown = Math.min(index, Math.max(0, urls.length - 1));
  // The first argument is ignored, so the carousel and the item builder arrive at the same tag for
  // a position. Including the position keeps tags distinct when a post has the same picture twice.
  const tagOf = (_: string, at: number) => `post-detail-${post.postId}-${at}`;
  return (
    <>
      <div
        className={styles.media}
        style={{ aspectRatio: mediaAspectRatio(post) }}
        // Where the card's cover lands, and leaves from while it is the one in view.
        data-arrival={shown === 0 ? '' : undefined}
      >
        {urls.length === 0 ? (
          <div className={styles.none}>
            <LineGlyph path="M12 20H88V80H12ZM12 70 36 48 54 66 68 54 88 72M66 36H67" strokeWidth={5} />
          </div>
        ) : (
          <MvCarousel
            sources={urls.map(MvCarouselImageSource.network)}
            height="100%"
            loop={false}
            indicatorBuilder={() => null}
            onPageChanged={setIndex}
            heroTagBuilder={tagOf}
            itemBuilder={(at) => (
              <div style={{ height: '100%' }} {...flightTag(tagOf('', at))}>
                <MvNetImage
                  url={urls[at] ?? ''}
                  width="100%"
                  height="100%"
                  placeholder={at === 0 && <CardCover url={urls[at] ?? ''} />}
                />
              </div>
            )}
          />
        )}
        {urls.length > 1 && (
          <div className={styles.badge}>
            {shown + 1}/{urls.length}
          </div>
        )}
      </div>
      {urls.length > 1 && <CarouselDots index={shown} count={urls.length} />}
    </>
  );
});

/** What flew here from the card stays until the whole picture has come. */
function CardCover({ url }: { readonly url: string }) {
  // Serves only as the first picture's placeholder, so a failure here shows no error view of its
  // own.
  return <MvNetImage url={cardCover(url)} width="100%" height="100%" errorView={null} />;
}
