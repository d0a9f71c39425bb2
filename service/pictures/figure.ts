import { Random } from '../world/random';
import { type Palette, pickPalette } from './palette';
import { box, circle, line, many, oval, shape } from './svg';

export type Sex = 'woman' | 'man';

const skins = ['#ffe3d3', '#ffd9c4', '#fbd0b5', '#f1c09f'];
const hairs = ['#2b2130', '#3a2a2c', '#51352f', '#6d4236', '#8a5a6e', '#a2748f', '#5a4a86'];

const hairBehind: Record<Sex, readonly string[]> = {
  woman: [
    'M-56-8C-64-80 64-80 56-8 60 40 70 84 60 126L-60 126C-70 84-60 40-56-8Z',
    'M-58-6C-66-82 66-82 58-6 64 30 58 56 40 58L-40 58C-58 56-64 30-58-6Z',
    'M-52-4C-62-78 62-78 52-4 52 14 48 26 40 34L-40 34C-48 26-52 14-52-4ZM-24-66a24 22 0 1 1 48 0a24 22 0 1 1-48 0Z',
    'M-52-4C-62-78 62-78 52-4L48 20-48 20ZM-50 0C-90-6-92 60-78 96-62 92-54 50-44 20ZM50 0C90-6 92 60 78 96 62 92 54 50 44 20Z',
    'M-56-10C-66-84 66-84 56-10 74 4 58 24 70 40 82 58 60 70 68 90 70 112 40 112 30 96L-30 96C-40 112-70 112-68 90-60 70-82 58-70 40-58 24-74 4-56-10Z',
  ],
  man: ['M-49 2C-60-72 60-72 49 2L44 16-44 16Z'],
};

const fringes: Record<Sex, readonly string[]> = {
  woman: [
    'M-47 0C-54-62-12-64 0-50 12-64 54-62 47 0 38-26 20-36 0-44-20-36-38-26-47 0Z',
    'M-48 0C-56-68 56-68 48 0 45-14 42-20 38-20L-38-20C-42-20-45-14-48 0Z',
    'M-48 0C-58-62 34-74 47-12 49-6 48-2 48 2 40-22 26-34 8-38-12-32-38-24-48 0Z',
  ],
  man: [
    'M-47-4C-60-58-24-74-2-64 22-78 62-56 47-4 44-20 38-28 30-32 8-24-22-24-34-32-42-24-46-14-47-4Z',
    'M-47-2C-58-60-20-70 4-66 34-70 56-50 47-2 45-18 40-30 24-38 0-26-30-24-40-24-45-16-46-8-47-2Z',
    'M-47-6C-52-44-44-58-30-58-26-70-8-72 0-64 10-74 28-70 32-58 46-56 52-40 47-6 42-24 34-32 20-34L-20-34C-36-32-43-22-47-6Z',
  ],
};

/**
 * Head and shoulders of somebody friendly. The face's middle is the origin; it reaches from -90 to 160 down. The same
 * seed is the same person, whatever the picture.
 */
export function figure(sex: Sex, seed: string): string {
  const random = new Random(`${sex}/${seed}`);
  const colours = pickPalette(random);
  const skin = random.pick(skins);
  const hair = random.pick(hairs);
  const clothes = random.pick([colours.strong, colours.accent, colours.pale, colours.deep]);
  const collar = random.pick(['M-26 76Q0 104 26 76', 'M-24 76L0 108 24 76', 'M-20 74Q0 84 20 74']);
  return [
    shape(random.pick(hairBehind[sex]), hair),
    box(-14, 30, 28, 56, skin, 12),
    shape('M-14 48Q0 62 14 48L14 60Q0 72-14 60Z', '#c9785f', 0.28),
    shape('M-108 160C-106 104-66 86-26 76Q0 104 26 76C66 86 106 104 108 160Z', clothes),
    line(collar, colours.soft, 5, 0.9),
    circle(-45, 6, 8, skin),
    circle(45, 6, 8, skin),
    oval(0, 2, 90, 98, skin),
    face(random),
    shape(random.pick(fringes[sex]), hair),
    extra(random, sex, colours),
  ].join('');
}

function face(random: Random): string {
  const ink = '#3b2636';
  const eyes = random.pick([
    oval(-18, 8, 9, 12, ink) + oval(18, 8, 9, 12, ink) + circle(-16, 5, 2, '#fff') + circle(20, 5, 2, '#fff'),
    line('M-25 9Q-18 1-11 9M11 9Q18 1 25 9', ink, 3.4),
    oval(-18, 8, 10, 10, ink) + line('M11 9Q18 2 25 9', ink, 3.4) + circle(-16, 6, 2, '#fff'),
  ]);
  const mouth = random.pick([
    line('M-9 27Q0 36 9 27', '#c4506a', 3),
    shape('M-10 26Q0 42 10 26Z', '#d9536f'),
    line('M-6 29Q0 33 6 29', '#c4506a', 3),
  ]);
  const brows = line('M-26-7Q-18-12-10-8M10-8Q18-12 26-7', ink, 2.4, 0.55);
  return brows + eyes + oval(-27, 22, 15, 9, '#ff8fa8', 0.45) + oval(27, 22, 15, 9, '#ff8fa8', 0.45) + mouth;
}

function extra(random: Random, sex: Sex, { accent, pale, strong }: Palette): string {
  const glasses =
    many(2, (at) => line(`M${at * 36 - 31} 8a13 12 0 1 0 26 0a13 12 0 1 0-26 0`, '#54415c', 2.6)) +
    line('M-5 7Q0 3 5 7', '#54415c', 2.6);
  const flower =
    many(5, (at) => circle(36 + 8 * Math.cos(at * 1.257), -38 + 8 * Math.sin(at * 1.257), 6, pale)) +
    circle(36, -38, 5, accent);
  const bow = shape('M34-44L14-56 14-30ZM34-44L54-56 54-30Z', accent) + circle(34, -44, 6, strong);
  const headphones =
    line('M-50 2C-54-78 54-78 50 2', strong, 7) +
    box(-60, -8, 16, 32, accent, 8) +
    box(44, -8, 16, 32, accent, 8);
  const cap =
    shape('M-51-18C-54-80 54-80 51-18 20-28-20-28-51-18Z', strong) +
    shape('M-52-18C-20-34 40-34 78-12 50-16 0-24-52-18Z', accent);
  const ears =
    shape('M-46-30L-48-82-14-56ZM46-30L48-82 14-56Z', strong) +
    shape('M-40-44L-42-70-24-56ZM40-44L42-70 24-56Z', accent);
  return random.pick(
    sex === 'woman'
      ? ['', '', flower, bow, headphones, glasses, ears]
      : ['', '', glasses, headphones, cap, ''],
  );
}
