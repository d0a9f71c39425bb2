import { Random } from '../random';

/**
 * A kind of picture that the service draws: for each of its themes a function that gives the SVG text. The same theme
 * and seed give the same picture for ever, so its address may be cached for ever. The world only knows `path`, so
 * that other art can take the place of this one without anybody noticing.
 */
export interface Picture<Theme extends string = string> {
  kind: string;
  themes: readonly Theme[];
  path(theme: Theme, seed: string | number): string;
  draw(theme: Theme, seed: string): string;
}

type Drawing = (random: Random, seed: string) => string;

export function picture<Theme extends string>(
  kind: string,
  drawings: Record<Theme, Drawing>,
): Picture<Theme> {
  return {
    kind,
    themes: Object.keys(drawings) as Theme[],
    path: (theme, seed) => `/pictures/${kind}/${theme}/${seed}.webp`,
    draw: (theme, seed) => drawings[theme](new Random(`${kind}/${theme}/${seed}`), seed),
  };
}
