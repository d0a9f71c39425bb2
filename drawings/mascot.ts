import { fade, glow, INK, painted, within } from './paint';
import { circle, line, oval, placed, shape } from './svg';

export interface Pose {
  readonly eyes?: 'open' | 'happy' | 'closed' | 'sad' | 'wink' | 'stars' | 'left';
  readonly mouth?: 'smile' | 'laugh' | 'flat' | 'sad' | 'o';
  /** Where the paws are, in degrees from hanging down: 90 is straight out, 180 is up. */
  readonly arms?: readonly [left: number, right: number];
  /** What the right paw holds; its own origin lies in the paw. */
  readonly holds?: string;
  /** Drawn over the body and under the face: clothes, a scarf. */
  readonly wears?: string;
  /** Drawn over everything on the head: a hat, headphones. */
  readonly onHead?: string;
  /** Sits with its feet to the front, in place of standing. */
  readonly sits?: boolean;
}

const BODY =
  'M0 90C-60 91-90 68-88 20-87-14-80-80-50-84-28-86-20-60 0-60 20-60 28-86 50-84 80-80 87-14 88 20 90 68 60 91 0 90Z';

/**
 * Momo, a mochi whose two ears draw an M. The body's middle is the origin; it reaches 95 up, 104 down and 88 to each
 * side, without its paws.
 */
export function momo({
  eyes = 'open',
  mouth = 'smile',
  arms = [28, 28],
  holds = '',
  wears = '',
  onHead = '',
  sits = false,
}: Pose = {}): string {
  const body = glow(['#fff3fd', '#ffc6f2', '#f59bea', '#bd86fb'], [0.36, 0.2, 0.92]);
  const limb = glow(['#ffd5f5', '#f6a2ec', '#c98dfa'], [0.4, 0.3, 0.8]);
  // It grows out of the body, so it has no upper end of its own.
  const sleeve = fade([
    ['#f7b0ef', 0, 0],
    ['#f7b0ef', 0.4],
    ['#ffc4f3', 0.7],
    ['#e79af3', 1],
  ]);
  const foot = (side: number) =>
    sits
      ? painted(limb, (fill) => oval(side * 44, 82, 46, 38, fill)) + oval(side * 44, 84, 22, 17, '#fff', 0.5)
      : painted(limb, (fill) => oval(side * 34, 89, 44, 26, fill));
  const arm = (side: number, angle: number, held: string) =>
    placed(
      side * 74,
      28,
      1,
      painted(sleeve, (fill) => shape('M-13-6C-15-18 15-18 13-6L13 25C13 43-13 43-13 25Z', fill)) +
        placed(0, 28, 1, held, side * angle),
      -side * angle,
    );
  return [
    sits ? '' : foot(-1) + foot(1),
    arm(-1, arms[0], ''),
    painted(body, (fill) => shape(BODY, fill)),
    within(
      BODY,
      painted(
        glow(
          [
            ['#8f5ff0', 0, 0.42],
            ['#8f5ff0', 1, 0],
          ],
          [0.5, 0.5, 0.5],
        ),
        (fill) => oval(0, 104, 230, 90, fill),
      ) +
        shape('M-66-26C-68-56-60-72-50-72-38-72-36-56-42-44-50-40-60-34-66-26Z', '#ff7fcf', 0.36) +
        shape('M66-26C68-56 60-72 50-72 38-72 36-56 42-44 50-40 60-34 66-26Z', '#ff7fcf', 0.36) +
        painted(
          glow(
            [
              ['#fff', 0, 0.75],
              ['#fff', 1, 0],
            ],
            [0.5, 0.5, 0.5],
          ),
          (fill) => oval(-30, -26, 84, 52, fill),
        ),
    ),
    wears,
    sits ? foot(-1) + foot(1) : '',
    face(eyes, mouth),
    arm(1, arms[1], holds),
    onHead,
  ].join('');
}

function face(eyes: NonNullable<Pose['eyes']>, mouth: NonNullable<Pose['mouth']>): string {
  const round = (x: number, look = 0) =>
    oval(x + look, 4, 17, 24, INK) +
    circle(x + look + 3, -2, 3.6, '#fff') +
    circle(x + look - 3, 9, 1.8, '#fff', 0.8);
  const arch = (x: number) => line(`M${x - 10} 8Q${x}-8 ${x + 10} 8`, INK, 5);
  const lid = (x: number) => line(`M${x - 10} 3Q${x} 12 ${x + 10} 3`, INK, 5);
  const star = (x: number) =>
    painted(fade(['#ffe27a', '#ffb545']), (fill) =>
      shape(
        `M${x}-12l4.200 9 9.800 1-7.300 6.600 2.100 9.600-8.800-5-8.800 5 2.100-9.600-7.300-6.600 9.800-1Z`,
        fill,
      ),
    );
  const drawn = {
    open: () => round(-30) + round(30),
    left: () => round(-30, -5) + round(30, -5),
    happy: () => arch(-30) + arch(30),
    closed: () => lid(-30) + lid(30),
    wink: () => round(-30) + arch(30),
    sad: () => round(-30) + round(30) + line('M-44-16Q-34-24-24-22M44-16Q34-24 24-22', INK, 4, 0.7),
    stars: () => star(-30) + star(30),
  }[eyes]();
  const lips = {
    smile: line('M-8 18Q0 27 8 18', INK, 4),
    laugh: shape('M-12 17Q0 14 12 17 11 36 0 36-11 36-12 17Z', '#8e2f62') + oval(0, 32, 13, 7, '#ff8fb4'),
    flat: line('M-6 22H6', INK, 4),
    sad: line('M-8 26Q0 17 8 26', INK, 4),
    o: oval(0, 23, 9, 11, '#8e2f62'),
  }[mouth];
  return oval(-49, 20, 22, 13, '#ff5fae', 0.42) + oval(49, 20, 22, 13, '#ff5fae', 0.42) + drawn + lips;
}
