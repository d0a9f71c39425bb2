import { useId } from 'react';
import { useScreen } from '@/router/use-screen';
import { flightTag } from '@/uikit/flight/use-flight';
import { MvImagePreview } from './mv-image-preview';
import type { MvImagePreviewHeroTransition } from './mv-image-preview-item';

/**
 * Some pictures of the web, each of which a tap opens in a gallery of them all. Spread `opener` onto the element that shows
 * it: with rounded corners it flies there and back. `key` tells it from an equal one.
 */
export function useGallery(
  images: readonly string[],
  borderRadius: MvImagePreviewHeroTransition['borderRadius'],
) {
  const screen = useScreen();
  const scope = useId();
  const heroTags = images.map((image, index) => `mv-image-reader-${scope}-${index}-${image}`);
  const open = (initialIndex: number) =>
    MvImagePreview.show(
      screen,
      images.map((url) => ({ sourceType: 'network', url })),
      {
        initialIndex,
        heroTags,
        heroTransitions: images.map(() => ({ shape: 'roundedRectangle', borderRadius, fit: 'cover' })),
      },
    );
  return images.map((url, index) => ({
    url,
    key: heroTags[index],
    opener: { ...MvImagePreview.opener(() => open(index)), ...flightTag(heroTags[index]) },
  }));
}
