/** The app's name and mark, drawn with one pen. */
import { fade, PINK, painted, VIOLET } from './paint';
import { box, line, placed } from './svg';

/** Letters on a line at 40, with the place that each takes. */
const LETTERS: Record<string, readonly [width: number, path: string]> = {
  M: [37, 'M0 40V11C0 5 5 4 8 8L18.500 22 29 8C32 4 37 5 37 11V40'],
  o: [24, 'M12 16A12 12 0 1 1 11.900 16Z'],
  r: [14, 'M0 40V17M0 27C1 20 7 15 14 16.500'],
  v: [22, 'M0 17L11 40 22 17'],
  a: [24, 'M12 16A12 12 0 1 1 11.900 16ZM24 17V40'],
  n: [21, 'M0 40V17M0 27C0 20 5 16 11 16S21 20 21 27V40'],
  e: [23, 'M1 28H23C23 21 18 16 12 16A12 12 0 1 0 20.500 36.500'],
};
const PEN = 8;
const GAP = 13;

/** Reaches from 1 to 45 down, and begins at 4 to the right. */
export function word(text: string, colour: string): string {
  let x = PEN / 2;
  return [...text]
    .map((letter) => {
      const [width, path] = LETTERS[letter] as (typeof LETTERS)[string];
      const drawn = placed(x, 0, 1, line(path, colour, PEN));
      x += width + GAP;
      return drawn;
    })
    .join('');
}

export function widthOf(text: string): number {
  return [...text].reduce((sum, letter) => sum + (LETTERS[letter]?.[0] ?? 0) + GAP, PEN - GAP);
}

/** The square mark, 88 wide. */
export function mark(corner = 24): string {
  return (
    painted(fade([PINK, VIOLET], [0.14, 0.07, 0.86, 0.93]), (fill) => box(0, 0, 88, 88, fill, corner)) +
    markLetter()
  );
}

/** The mark's M alone, in its place on the square. */
function markLetter(colour = '#fff'): string {
  return line('M20 60V34c0-5 6-7 9-3l12 15c1.500 2 4.500 2 6 0l12-15c3-4 9-2 9 3v26', colour, 8);
}
