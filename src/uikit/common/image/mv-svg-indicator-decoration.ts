import type { CSSProperties } from 'react';
import { cssLength, type Length } from '@/uikit/foundation/length';
import { type MvSvgIconSource, stretchedSvg } from './mv-svg';

/** Draws an icon centred on the bottom edge of whatever element takes this style, as beneath a selected tab. */
export function mvSvgIndicatorDecoration(
  icon: MvSvgIconSource,
  width: Length,
  height: Length,
): CSSProperties {
  const size = `${cssLength(width)} ${cssLength(height)}`;
  return { background: `url("${stretchedSvg(icon)}") bottom / ${size} no-repeat` };
}
