export interface LineGlyphProps {
  /** SVG path data in a box of 100 × 100. */
  readonly path: string;
  readonly strokeWidth: number;
}

/** A small drawing of round lines. It takes its size from the font and its colour from the text around it. */
export function LineGlyph({ path, strokeWidth }: LineGlyphProps) {
  return (
    <svg
      aria-hidden="true"
      viewBox="0 0 100 100"
      width="1em"
      height="1em"
      fill="none"
      stroke="currentColor"
      strokeWidth={strokeWidth}
      strokeLinecap="round"
      strokeLinejoin="round"
    >
      <path d={path} />
    </svg>
  );
}
