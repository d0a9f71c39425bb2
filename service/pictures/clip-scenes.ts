/** What the service's clips show, at a moment from 0 to 1; both ends look the same. */
import { sparkle } from '../../drawings/objects';
import { fade, painted } from '../../drawings/paint';
import { backdrop, box, circle, line, many, oval, placed, shape, svg } from '../../drawings/svg';
import { Random } from '../random';
import { figure, hand } from './figure';
import { clouds, hours, ridge, shineOf, sun } from './scenery';

/**
 * Upright, and shared by both clips; 180, the middle, is written out in them.
 */
const [width, height] = [360, 640];

/**
 * A wave between -1 and 1, with start given in turns. The clip joins up only if times is a whole
 * number: at 0 and 1 the sine is then the same. With times 1, a moment of 0.25 gives 1; with 2 it
 * gives 0.
 */
const swing = (moment: number, times = 1, start = 0) => Math.sin((moment * times + start) * 2 * Math.PI);

export function singer(moment: number): string {
  // Made anew from the same seed for each moment, so the lights keep their places from frame to
  // frame instead of jumping about.
  const random = new Random('singer');
  const beams = many(6, (at) =>
    placed(
      at * 72,
      -8,
      1,
      painted(
        fade([
          [at % 2 ? '#ffb3dc' : '#e3d6ff', 0, 0.5],
          [at % 2 ? '#ffb3dc' : '#e3d6ff', 1, 0],
        ]),
        (fill) => shape('M-6 0H6L80 660H-80Z', fill),
      ),
      15 * swing(moment, 1, at / 6),
    ),
  );
  const lights = many(30, (at) => {
    const [x, start, size] = [random.int(0, width), random.next(), random.int(3, 14)];
    // Wraps back to 0 when a light has reached the top: start 0.8 at moment 0.5 gives 0.3.
    const way = (start + moment) % 1;
    // Zero at both ends of the way, which hides the leap from the top back to the bottom. At 0.3
    // it is about 0.81.
    const strength = Math.sin(way * Math.PI);
    const [left, top] = [x + 14 * swing(moment, 2, start), height * (1 - way)];
    return at % 5
      ? circle(left, top, size, at % 2 ? '#ffd98a' : '#ffc7e6', 0.4 * strength)
      : placed(left, top, (size / 60) * strength, sparkle('#fff'));
  });
  const microphone =
    painted(fade(['#5b5068', '#2b2336'], [0, 0, 1, 0]), (fill) => box(-7, 0, 14, 62, fill, 6)) +
    painted(fade(['#f6f3fa', '#a59cb5']), (fill) => circle(0, -20, 18, fill)) +
    line('M-16-26H16M-18-18H18M-15-10H15M-8-36V-4M2-38V-3M11-34V-6', '#6f6680', 1.4, 0.7);
  // Drawn in the figure's own coordinates and placed together with it, so it sways along. The hand
  // lies over the microphone, and its seed must stay the same as the figure's below.
  const held = placed(
    38,
    72 + 2 * swing(moment, 4, 0.1),
    0.92,
    placed(0, -8, 1, microphone, 24) + hand('woman', 'yu1', [58, 130]),
  );
  return svg(
    width,
    height,
    backdrop(width, height, '#1f1650', '#7a45c4', '#ff93c8'),
    beams,
    shineOf(180, 330, 270, '#ffc4e8', 0.55 + 0.12 * swing(moment, 4)),
    placed(
      180 + 5 * swing(moment, 2),
      336 + 4 * swing(moment, 4),
      1.62,
      figure('woman', 'yu1') + held,
      2.5 * swing(moment, 2),
    ),
    lights,
  );
}

export function sea(moment: number): string {
  const hour = hours.sunset;
  const horizon = 330;
  // Two copies of the same clouds, one width apart: as one leaves on the right, the other fills
  // the gap. A quarter of the way puts them at 90 and -270. The fixed seed keeps both alike.
  const drifting = (way: number) => {
    const x = (way % 1) * width;
    const clouded = clouds(new Random('clouds'), width, 40, 220, 5);
    return placed(x, 0, 1, clouded) + placed(x - width, 0, 1, clouded);
  };
  // Each glint is 11 lower than the last, wider, thicker and fainter, from 0.75 down to 0.225, so
  // the path of light broadens towards the viewer.
  const glints = many(22, (at) => {
    const y = horizon + 6 + at * 11;
    const wide = 20 + at * 6 + 8 * swing(moment, 2, at * 0.37);
    return line(
      `M${180 - wide / 2 + 9 * swing(moment, 1, at * 0.23)} ${y}h${wide}`,
      hour.light,
      2 + at * 0.12,
      0.75 - at * 0.025,
    );
  });
  // Crest and trough together take 120 units, since each T mirrors the bend before it. Moving by
  // 120 therefore ends on the same picture, as long as times is whole. The path is 600 long and
  // starts at -120 at the furthest, so its end stays beyond the right edge.
  const wave = (y: number, colours: readonly string[], times: number, start: number) => {
    const crests = many(9, (at) => `T${(at + 2) * 60} 0`);
    return placed(
      -120 + 120 * ((moment * times + start) % 1),
      y + 5 * swing(moment, 1, start),
      1,
      painted(fade(colours), (fill) => shape(`M0 0Q30-9 60 0${crests}V300H0Z`, fill)) +
        line(`M0 0Q30-9 60 0${crests}`, '#fff', 3, 0.45),
    );
  };
  const boat = placed(
    236,
    400 + 4 * swing(moment, 2),
    0.95,
    shape('M-44 0H44Q36 22 24 24H-26Q-38 20-44 0Z', hour.land[3]) +
      shape('M-2-8V-92Q34-54 42-8Z', '#fff') +
      shape('M-8-8V-70Q-32-40-36-8Z', '#ffd98a') +
      line('M-5 0V-94', hour.land[3], 2.5) +
      oval(0, 26, 96, 8, hour.light, 0.25),
    3 * swing(moment, 2, 0.2),
  );
  // From far to near. The sun reaches down to y 350, and the water, drawn later from 330, cuts it
  // off at the horizon.
  return svg(
    width,
    height,
    backdrop(width, height, ...hour.sky),
    sun(180, horizon - 26, 46, hour.light),
    drifting(moment),
    ridge(new Random('coast'), width, horizon + 6, horizon + 8, hour.land[0], 26, 3),
    painted(fade(hour.water), (fill) => box(0, horizon, width, height - horizon, fill)),
    glints,
    boat,
    wave(486, ['#b5729f', '#6f4a92'], 1, 0.2),
    wave(556, ['#f3d9b9', '#dfae8b'], 1, 0.6),
  );
}
