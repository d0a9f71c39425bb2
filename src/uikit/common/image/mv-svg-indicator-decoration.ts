import type { CSSProperties } from 'react';
import { type MvSvgIconSource, stretchedSvg } from './mv-svg';

/** Draws an icon centred on the bottom edge of whatever element takes this style, as beneath a selected tab. */
export function mvSvgIndicatorDecoration(
  icon: MvSvgIconSource,
  width: number | string,
  height: number | string,
): CSSProperties {
  const size = [width, height]
    .map((length) => (typeof length === 'number' ? `${length}px` : length))
    .join(' ');
  return { background: `url("${stretchedSvg(icon)}") bottom / ${size} no-repeat` };
}
