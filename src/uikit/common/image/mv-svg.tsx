import type { CSSProperties } from 'react';
import type { Length } from '@/uikit/foundation/length';

/** The address of an SVG file: a member of `MvSvgIcon`, `AppSvgIcon` or a feature's own catalogue. */
export type MvSvgIconSource = string;

export const MvSvgSize = { sm: 16, md: 24 } as const;

export interface MvSvgProps {
  readonly icon: MvSvgIconSource;
  readonly size?: Length;
  readonly width?: Length;
  readonly height?: Length;
  readonly fit?: 'contain' | 'cover' | 'fill';
  /** Draws every part of the icon in this colour, unless there is a filter. */
  readonly color?: string;
  /** A CSS filter. */
  readonly colorFilter?: string;
  readonly padding?: Length;
}

/** The same icon without its own proportions: it fills whatever box it is drawn in. */
export function stretchedSvg(icon: MvSvgIconSource): MvSvgIconSource {
  return `${icon}#svgView(preserveAspectRatio(none))`;
}

/** An icon in its own colours, or in one that the caller gives. Whoever needs a name for it names what is around. */
export function MvSvg({
  icon,
  size = MvSvgSize.md,
  width = size,
  height = size,
  fit = 'contain',
  color,
  colorFilter,
  padding,
}: MvSvgProps) {
  const box: CSSProperties = {
    display: 'block',
    flex: 'none',
    boxSizing: 'content-box',
    width,
    height,
    padding,
  };
  const source = fit === 'fill' ? stretchedSvg(icon) : icon;
  if (color === undefined || colorFilter !== undefined) {
    return <img src={source} alt="" style={{ ...box, objectFit: fit, filter: colorFilter }} />;
  }
  const maskSize = fit === 'fill' ? '100% 100%' : fit;
  return (
    <span
      style={{
        ...box,
        background: color,
        mask: `url("${source}") center / ${maskSize} no-repeat content-box`,
      }}
    />
  );
}
