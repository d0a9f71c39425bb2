/**
 * Sizes that follow the app's frame, from the design's 375 × 812: `w` its width, `h` its height, `r` the smaller of
 * the two scales, `sp` the width again, for fonts. Style sheets write the same as `w(12)`; the build turns it into
 * the text that these functions give.
 */
const unit = (variable: string) => (length: number) => `calc(${length} * var(--mv-${variable}))`;

export const w = unit('w');
export const h = unit('h');
export const r = unit('r');
export const sp = unit('sp');
