/*
 * Shows MvCarousel turning by itself, stopping at its ends, with few pages and with a custom
 * indicator. Each case is a Banners with different props, which picks the pictures, passes the
 * remaining props on to the carousel and prints the last callback underneath. That line of text is
 * how a reader sees which index a tap or a page change reported.
 */
import { useState } from 'react';
import { MvCarouselImageSource } from '@/uikit/common/carousel/carousel-pictures';
import { MvCarousel, type MvCarouselProps } from '@/uikit/common/carousel/mv-carousel';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvTypography } from '@/uikit/data-display/typography/mv-typography';
import { flightTag } from '@/uikit/flight/use-flight';
import type { CatalogueEntry } from '../catalogue-entry';

const addresses = ['city', 'sea', 'flowers', 'stars', 'coffee'].map(
  (theme) => `/pictures/post/${theme}/2.webp`,
);

export const entry: CatalogueEntry = {
  title: 'MvCarousel',
  sections: () => [
    {
      title: 'MvCarousel',
      cases: {
        'turns by itself, round and round': <Banners autoPlay cornerRadius={12} />,
        'ends at its ends, opens the gallery': <Banners loop={false} opens />,
        'two pages, round and round': <Banners count={2} />,
        'one page': <Banners count={1} autoPlay />,
        indicatorBuilder: (
          <Banners
            indicatorBuilder={(index, count) => (
              <MvTypography text={`${index + 1}/${count}`} size="bodySmall" textAlign="center" />
            )}
          />
        ),
      },
    },
  ],
};

/**
 * The rest props are spread last on the carousel, so a case can replace even the sources, the
 * height or the callbacks set here.
 */
function Banners({
  count = addresses.length,
  opens = false,
  ...carousel
}: { count?: number; opens?: boolean } & Partial<MvCarouselProps>) {
  const [told, tell] = useState('');
  // Takes pictures from the front: a count of 2 leaves city and sea. A count above five still
  // gives five.
  const shown = addresses.slice(0, count);
  // The flight tag on a page and the one from heroTagBuilder must match, so both come from this
  // function. The index keeps tags apart even if an address occurs twice.
  const heroTag = (url: string, index: number) => `catalogue-carousel-${index}-${url}`;
  return (
    <>
      <MvCarousel
        sources={shown.map(MvCarouselImageSource.network)}
        height={160}
        itemBuilder={(index) => (
          <div {...flightTag(opens ? heroTag(shown[index] ?? '', index) : undefined)}>
            <MvNetImage url={shown[index] ?? ''} width="100%" height={160} />
          </div>
        )}
        heroTagBuilder={opens ? heroTag : undefined}
        onTap={(index) => tell(`onTap ${index}`)}
        onPageChanged={(index) => tell(`onPageChanged ${index}`)}
        {...carousel}
      />
      <MvTypography text={told} size="bodySmall" />
    </>
  );
}
