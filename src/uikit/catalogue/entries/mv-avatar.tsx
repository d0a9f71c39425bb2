/*
 * Supplies the catalogue with avatars by size, shape, missing picture and reaction to a tap.
 * Nearly all cases come from the helper `avatar`, which fills in a picture and a size; `Tapped`
 * wraps the same helper in a component because its picture changes. No text here is picked by
 * language.
 */
import { useState } from 'react';
import { MvAvatar, type MvAvatarProps } from '@/uikit/common/image/mv-avatar';
import { MvTypography } from '@/uikit/data-display/typography/mv-typography';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import type { CatalogueEntry } from '../catalogue-entry';

/**
 * The given props are spread last and win, so a case names only what differs: `avatar({ size: 22
 * })` keeps the picture and replaces 50 by 22.
 */
const avatar = (props: Partial<MvAvatarProps> = {}) => (
  <MvAvatar url="/pictures/avatar/woman/7.webp" size={50} {...props} />
);
/**
 * `as const` keeps the shape's literal type when this is spread into the props, instead of
 * widening it to `string`.
 */
const square = { shape: 'roundedSquare', cornerRadius: 12 } as const;

export const entry: CatalogueEntry = {
  title: 'MvAvatar',
  sections: () => [
    {
      title: 'size',
      inRow: true,
      cases: Object.fromEntries([22, 34, 38, 50].map((size) => [size, avatar({ size })])),
    },
    {
      title: 'shape and border',
      inRow: true,
      cases: {
        circle: avatar(),
        'border 2': avatar({ borderWidth: 2 }),
        'border 0.5': avatar({ borderWidth: 0.5, borderColor: mvColor.textPrimary }),
        roundedSquare: avatar(square),
        'its border 2': avatar({ ...square, borderWidth: 2 }),
        'corners 0': avatar({ shape: 'roundedSquare' }),
      },
    },
    {
      title: 'without a picture',
      inRow: true,
      cases: {
        'no url': avatar({ url: ' ' }),
        fails: avatar({ url: '/pictures/not/there.webp' }),
        'roundedSquare, border': avatar({ ...square, url: '', borderWidth: 2 }),
        'errorView, backgroundColor': avatar({
          url: '',
          backgroundColor: mvColor.primaryContainer,
          borderWidth: 1,
          errorView: <MvTypography text="M" />,
        }),
      },
    },
    {
      title: 'tap',
      inRow: true,
      cases: {
        onTap: <Tapped />,
        enablePreview: avatar({ enablePreview: true }),
        'flies, circle': avatar({ enablePreview: true, heroTagPrefix: 'catalogue-circle' }),
        'flies, square': avatar({ ...square, enablePreview: true, heroTagPrefix: 'catalogue-square' }),
      },
    },
  ],
};

/**
 * A hook needs a component, hence no plain call as in the other cases. It starts with picture 1,
 * and each tap asks for the next number.
 */
function Tapped() {
  const [seed, setSeed] = useState(1);
  return avatar({ url: `/pictures/avatar/animal/${seed}.webp`, onTap: () => setSeed(seed + 1) });
}
