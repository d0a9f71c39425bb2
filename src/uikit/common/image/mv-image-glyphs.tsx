/** The mark of a picture that can't be shown. */
export function MvImageErrorGlyph({ color }: { color: string }) {
  return (
    <svg aria-hidden="true" width={24} height={24} viewBox="0 0 100 100" {...stroke(color, 8)}>
      <rect x={4} y={4} width={92} height={92} rx={12} />
      <circle cx={32} cy={34} r={7} />
      <path d="M20 72 42 52 56 64 72 46 86 62" />
    </svg>
  );
}

export interface MvChevronGlyphProps {
  readonly color: string;
  readonly up: boolean;
  readonly size: number | string;
}

/**
 * The size goes through `style`, which takes a number as pixels and a string as any CSS length.
 */
export function MvChevronGlyph({ color, up, size }: MvChevronGlyphProps) {
  return (
    <svg
      aria-hidden="true"
      style={{ width: size, height: size }}
      viewBox="0 0 100 100"
      {...stroke(color, 10)}
    >
      <path d={up ? 'M24 62 50 38 76 62' : 'M24 38 50 62 76 38'} />
    </svg>
  );
}

/**
 * The width counts in units of the 100 by 100 view box, not in pixels: 8 in a glyph 24 pixels wide
 * draws a line of about 1.9.
 */
function stroke(color: string, width: number) {
  return {
    fill: 'none',
    stroke: color,
    strokeWidth: width,
    strokeLinecap: 'round',
    strokeLinejoin: 'round',
  } as const;
}
