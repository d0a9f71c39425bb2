/*
 * Shows MvIconButton by variant, by size and by state, all built on one set of base props. The
 * variant and size cases are generated from lists, and the rest are written by hand where a sample
 * needs a combination of props.
 */
import type { MvButtonSize, MvButtonVariant } from '@/uikit/common/button/mv-button-style';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import type { CatalogueEntry } from '../catalogue-entry';

/**
 * The order here is the order on the page, because object keys that are not integers keep the
 * order in which they were inserted.
 */
const variants: MvButtonVariant[] = ['text', 'outline', 'gray', 'secondary', 'primary'];
const sizes: MvButtonSize[] = ['small', 'medium', 'large'];

export const entry: CatalogueEntry = {
  title: 'MvIconButton',
  sections: () => {
    // An icon has no text for a screen reader to announce, so the base props carry a label for it
    // and every sample inherits it.
    const button = { icon: MvSvgIcon.setup, semanticLabel: 'Settings', onPressed: () => {} };
    // Size and most state samples set gray explicitly; the one with its own colours names no
    // variant and so shows them over the default.
    return [
      {
        title: 'variant',
        inRow: true,
        cases: Object.fromEntries(
          variants.map((variant) => [variant, <MvIconButton key={variant} {...button} variant={variant} />]),
        ),
      },
      {
        title: 'size',
        inRow: true,
        cases: {
          ...Object.fromEntries(
            sizes.map((size) => [size, <MvIconButton key={size} {...button} variant="gray" size={size} />]),
          ),
          'dimension 40, circular': <MvIconButton {...button} variant="gray" dimension={40} circular />,
          'circular outline': <MvIconButton {...button} variant="outline" circular />,
        },
      },
      {
        title: 'state',
        inRow: true,
        cases: {
          loading: <MvIconButton {...button} variant="gray" loading />,
          danger: <MvIconButton {...button} variant="primary" danger />,
          'its own colours, radius 16': (
            <MvIconButton
              {...button}
              backgroundColor="var(--mv-color-info)"
              iconColor="var(--mv-color-on-primary)"
              style={{ iconSize: 24, radius: 16 }}
            />
          ),
        },
      },
    ];
  },
};
