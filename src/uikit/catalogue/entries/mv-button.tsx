/*
 * Supplies samples of MvButton: every listed variant in three states, then sizes, contents,
 * loading widths and shapes. The sections callback builds two base prop sets, one without a width
 * and one with an infinite width, and the cases spread one of them before adding what they show.
 * Nothing is built until sections runs, so pick chooses the language then and not at import.
 */
import { pick } from '@/core/l10n/pick';
import { MvButton } from '@/uikit/common/button/mv-button';
import type { MvButtonSize, MvButtonVariant } from '@/uikit/common/button/mv-button-style';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import type { CatalogueEntry } from '../catalogue-entry';

/**
 * Each name becomes a section of its own, in this order, ahead of the hand-written sections.
 */
const variants: MvButtonVariant[] = ['primary', 'secondary', 'gray', 'outline', 'text'];
const sizes: MvButtonSize[] = ['small', 'medium', 'large'];

export const entry: CatalogueEntry = {
  title: 'MvButton',
  sections: () => {
    const button = { label: pick('关注', 'Follow'), onPressed: () => {} };
    // Cases spread this first, so a later prop wins: the long label replaces 'Follow' with 21
    // characters times 4, which is 84, and keeps the infinite width.
    const wide = { ...button, width: Number.POSITIVE_INFINITY };
    // Sized in em and coloured with currentColor, so the icon follows the font size and text
    // colour of the element around it.
    const icon = <MvSvg icon={MvSvgIcon.cart} size="1em" color="currentColor" />;
    return [
      ...variants.map((variant) => ({
        title: variant,
        cases: {
          enabled: <MvButton {...wide} variant={variant} />,
          disabled: <MvButton {...wide} variant={variant} disabled />,
          loading: <MvButton {...wide} variant={variant} loading />,
        },
      })),
      {
        title: 'size',
        inRow: true,
        cases: Object.fromEntries(
          sizes.map((size) => [size, <MvButton key={size} {...button} size={size} />]),
        ),
      },
      {
        title: 'content',
        cases: {
          icon: <MvButton {...button} icon={icon} />,
          'a long label': (
            <MvButton
              {...wide}
              label={pick('一段很长很长的按钮文字'.repeat(4), 'A label far too long '.repeat(4))}
            />
          ),
        },
      },
      {
        title: 'loading',
        inRow: true,
        cases: {
          'width 100': <MvButton {...button} width={100} loading />,
          'width 42, small': <MvButton {...button} width={42} size="small" loading />,
          'width 40': <MvButton {...button} width={40} loading />,
        },
      },
      {
        title: 'shape',
        cases: {
          radius8: <MvButton {...wide} radius="radius8" />,
          'width 120, height 32': <MvButton {...button} width={120} height={32} size="small" />,
          'a border': (
            <MvButton {...wide} variant="secondary" style={{ borderColor: 'var(--mv-color-primary)' }} />
          ),
          'its own colours': <MvButton {...wide} backgroundColor="var(--mv-accent)" />,
        },
      },
    ];
  },
};
