/** Colours that the service sends as RRGGBB or AARRGGBB. */
export const HexColorParser = {
  /** The colour as style sheets write it; the fallback for anything that is none. */
  parse<F>(text: string | null | undefined, fallback: F): string | F {
    const digits = text?.trim().replace(/^#/, '') ?? '';
    const [, alpha = 'FF', colour] = /^([\da-f]{2})?([\da-f]{6})$/i.exec(digits) ?? [];
    return colour ? `#${colour}${alpha}` : fallback;
  },
};
