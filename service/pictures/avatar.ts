import type { Random } from '../world/random';
import { figure, type Sex } from './figure';
import { pickPalette } from './palette';
import { picture } from './picture';
import { backdrop, circle, line, many, oval, placed, shape, svg } from './svg';

const size = 240;

export const avatar = picture('avatar', {
  woman: (random, seed) => portrait(random, 'woman', seed),
  man: (random, seed) => portrait(random, 'man', seed),
  animal,
  view,
});

function portrait(random: Random, sex: Sex, seed: string): string {
  const colours = pickPalette(random);
  const halo = circle(random.int(60, 180), random.int(50, 130), random.int(60, 96), colours.pale, 0.55);
  return svg(
    size,
    size,
    backdrop(size, size, colours.soft, colours.main),
    halo,
    placed(120, 112, 0.92, figure(sex, seed)),
  );
}

function animal(random: Random): string {
  const colours = pickPalette(random);
  const fur = random.pick(['#fff7f0', '#f6dcc0', '#e9b98c', '#c9b3a6', '#8d7a86', '#fbe3ea']);
  const inner = '#ffb3c4';
  const ears = random.pick([
    shape('M-66-20L-70-92-18-62ZM66-20L70-92 18-62Z', fur) +
      shape('M-56-38L-58-74-32-58ZM56-38L58-74 32-58Z', inner),
    oval(-30, -80, 34, 96, fur) +
      oval(30, -80, 34, 96, fur) +
      oval(-30, -76, 16, 66, inner) +
      oval(30, -76, 16, 66, inner),
    circle(-54, -50, 26, fur) +
      circle(54, -50, 26, fur) +
      circle(-54, -50, 14, inner) +
      circle(54, -50, 14, inner),
  ]);
  const head = [
    ears,
    oval(0, 0, 152, 128, fur),
    oval(0, 24, 62, 44, '#fff', 0.7),
    circle(-34, -4, 8, '#38283a') +
      circle(34, -4, 8, '#38283a') +
      circle(-31, -7, 3, '#fff') +
      circle(37, -7, 3, '#fff'),
    oval(-50, 20, 24, 14, inner, 0.7) + oval(50, 20, 24, 14, inner, 0.7),
    oval(0, 13, 14, 10, '#6b4a55'),
    line('M0 18V24M-11 27Q-5 34 0 25 5 34 11 27', '#6b4a55', 3),
  ].join('');
  const dots = many(7, () =>
    circle(random.int(0, size), random.int(0, size), random.int(5, 16), colours.pale, 0.5),
  );
  return svg(
    size,
    size,
    backdrop(size, size, colours.soft, colours.main),
    dots,
    placed(120, 146, 1, head, random.int(-6, 6)),
  );
}

function view(random: Random): string {
  const colours = pickPalette(random);
  const sun = circle(random.int(60, 180), random.int(60, 110), random.int(22, 40), colours.accent);
  const hill = (top: number, fill: string) => {
    const [left, bend, right] = [random.int(-24, 24), random.int(20, 150), random.int(-24, 24)];
    return shape(
      `M0 ${top + left}C${bend} ${top - 60} ${bend + 60} ${top + 44} 240 ${top + right}V240H0Z`,
      fill,
    );
  };
  const birds = many(3, () => {
    const x = random.int(30, 200);
    const y = random.int(30, 90);
    return line(`M${x} ${y}q6-7 12 0q6-7 12 0`, colours.deep, 2.5, 0.6);
  });
  return svg(
    size,
    size,
    backdrop(size, size, colours.soft, colours.pale),
    sun,
    birds,
    hill(150, colours.main),
    hill(178, colours.strong),
    hill(208, colours.deep),
  );
}
