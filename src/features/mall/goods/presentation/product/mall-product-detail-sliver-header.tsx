/*
 * Shows a product's film and pictures in one carousel, or a line of text when there are none. The
 * shown page, the pause and the mute are kept here and not in the video item, so all films of the
 * gallery share them. The carousel reports a new page through setCurrent, and the item builder
 * passes it on to a film as isCurrent.
 */
import { memo, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { isVideoAddress, MvCarouselImageSource } from '@/uikit/common/carousel/carousel-pictures';
import { MvCarousel } from '@/uikit/common/carousel/mv-carousel';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { flightTag } from '@/uikit/flight/use-flight';
import { w } from '@/uikit/foundation/design-units';
import styles from './mall-product-detail-sliver-header.module.css';
import { MallProductDetailVideoItem } from './mall-product-detail-video-item';

/**
 * The carousel and the picture itself both take their tag from here, so that they agree for the
 * same url.
 */
const heroTagOf = (url: string) => `mall_product_detail_${url}`;

/** A product's film and pictures, as high as the screen is wide. */
export const MallProductDetailSliverHeader = memo(function MallProductDetailSliverHeader({
  urls,
}: {
  readonly urls: readonly string[];
}) {
  const [current, setCurrent] = useState(0);
  const [isPaused, setPaused] = useState(false);
  // Starts muted, since browsers commonly refuse to start a film with sound by itself.
  const [isMuted, setMuted] = useState(true);
  // Returns only after the hooks, which React needs in the same order on every render.
  if (urls.length === 0) return <div className={styles.none}>{pick('暂无主图', 'No images')}</div>;
  const isFilm = (index: number) => isVideoAddress(urls[index]?.trim() ?? '');
  // The first entry that is no film: for a film followed by two pictures, the one at index 1.
  const poster = urls.find((_, index) => !isFilm(index)) ?? '';
  return (
    <div className={styles.gallery}>
      <MvCarousel
        sources={urls.map(MvCarouselImageSource.network)}
        height={w(375)}
        onPageChanged={setCurrent}
        isVideoItem={isFilm}
        heroTagBuilder={heroTagOf}
        indicatorBuilder={(index, count) => count > 1 && <Counter index={index} count={count} />}
        itemBuilder={(index) => {
          const url = urls[index] ?? '';
          return isFilm(index) ? (
            <MallProductDetailVideoItem
              url={url}
              poster={poster}
              isCurrent={index === current}
              isPaused={isPaused}
              onTogglePaused={() => setPaused(!isPaused)}
              isMuted={isMuted}
              onToggleMuted={() => setMuted(!isMuted)}
            />
          ) : (
            <div className={styles.picture} {...flightTag(heroTagOf(url))}>
              <MvNetImage url={url} width="100%" height="100%" />
            </div>
          );
        }}
      />
    </div>
  );
});

function Counter({ index, count }: { readonly index: number; readonly count: number }) {
  // The index counts from 0, so the first of 5 reads 1/5.
  return (
    <span className={styles.counter}>
      <MvSvg icon={AppSvgIcon.photoAlbum} size={14} color="#fff" />
      {index + 1}/{count}
    </span>
  );
}
