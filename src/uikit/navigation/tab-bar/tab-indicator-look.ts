/*
 * Turns a tab bar's type and indicator options into the one description that the bar draws from.
 * Sizes are taken from the options first, then from the type. The look is then chosen in a fixed
 * order: the hand-drawn line, a picture, a fill of gradient or colour, and last a line in the
 * primary colour.
 */
import type { CSSProperties } from 'react';
import type { MvSvgIconSource } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { mvSvgIndicatorDecoration } from '@/uikit/common/image/mv-svg-indicator-decoration';
import { h, r, w } from '@/uikit/foundation/design-units';
import { cssLength, type Length } from '@/uikit/foundation/length';
import { mvColor, mvGradients } from '@/uikit/foundation/theme/mv-theme';

export type MvTabBarType = 'defaultType' | 'bar' | 'custom';

export interface TabIndicatorOptions {
  /** Drawn under the selected tab. */
  readonly indicatorIcon?: MvSvgIconSource | undefined;
  /** A CSS image. */
  readonly indicatorGradient?: string | undefined;
  readonly indicatorColor?: string | undefined;
  readonly indicatorWidth?: Length | undefined;
  readonly indicatorHeight?: Length | undefined;
  readonly indicatorRadius?: Length | undefined;
}

export interface TabIndicatorLook {
  /** The hand-drawn line of the default type; everything else is a box. */
  readonly isSwoosh: boolean;
  /** Without a width it is as wide as the label. */
  readonly width: string | null;
  readonly height: string;
  readonly style: CSSProperties;
}

const sizes = {
  defaultType: { width: w(42), height: h(8), radius: r(2) },
  bar: { width: w(16), height: h(3), radius: r(2) },
  custom: { width: undefined, height: undefined, radius: undefined },
} satisfies Record<MvTabBarType, unknown>;

export function tabIndicatorLook(type: MvTabBarType, options: TabIndicatorOptions): TabIndicatorLook {
  const { indicatorIcon, indicatorGradient, indicatorColor } = options;
  const width = options.indicatorWidth ?? sizes[type].width;
  const height = options.indicatorHeight ?? sizes[type].height;
  const radius = options.indicatorRadius ?? sizes[type].radius;
  const isPlain = !indicatorIcon && !indicatorGradient && !indicatorColor;
  // A width left undefined becomes null, which makes the indicator follow its label; a missing
  // height fills the row.
  const box = (style: CSSProperties, ownWidth = width, ownHeight = height ?? '100%'): TabIndicatorLook => ({
    isSwoosh: false,
    width: ownWidth === undefined ? null : cssLength(ownWidth),
    height: cssLength(ownHeight),
    style,
  });

  if (type === 'defaultType' && isPlain) return { ...box({}), isSwoosh: true };

  // A colour alone doesn't change the default type's picture.
  const picture =
    indicatorIcon ?? (type === 'defaultType' && !indicatorGradient ? MvSvgIcon.homeIndicator : null);
  if (picture) {
    // The custom type has no sizes, so its picture borrows 42 by 8; a bar's picture stays at 16 by
    // 3.
    const { defaultType } = sizes;
    const drawn = mvSvgIndicatorDecoration(picture, '100%', '100%');
    return box(drawn, width ?? defaultType.width, height ?? defaultType.height);
  }

  const fill = indicatorGradient ?? indicatorColor ?? (type === 'bar' ? mvGradients.brandVertical : null);
  // Passing undefined brings the parameter's default back, so a given `indicatorWidth` still
  // counts here, while the height is 2 whatever the options say.
  if (!fill) return box({ background: mvColor.primary }, undefined, 2);
  const style = { background: fill, borderRadius: radius };
  // With neither size given, a custom fill lies over the whole label. One size is enough to make
  // it a line: a height alone gets a width of 24.
  const coversLabel = width === undefined && height === undefined;
  return coversLabel ? box(style) : box(style, width ?? w(24), height ?? h(3));
}
