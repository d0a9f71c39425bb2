import type { Random } from '../world/random';
import { type Palette, pickPalette } from './palette';
import { picture } from './picture';
import { backdrop, box, circle, line, many, oval, placed, shape, svg } from './svg';

const size = 480;

/** One thing on a round stand in soft light; the thing itself is drawn about its middle, some 240 high. */
function onStand(thing: (colours: Palette, random: Random) => string) {
  return (random: Random) => {
    const colours = pickPalette(random);
    const { pale, soft, main, accent } = colours;
    const behind = random.pick([
      circle(240, 200, 150, '#fff', 0.55),
      box(110, 60, 260, 330, '#fff', 130, 0.5),
      many(3, (at) =>
        circle(random.int(40, 440), random.int(40, 260), 46 + at * 20, at % 2 ? accent : '#fff', 0.28),
      ),
    ]);
    const stand =
      oval(240, 404, 340, 66, main, 0.75) +
      oval(240, 392, 340, 66, soft) +
      oval(240, 384, 190, 26, main, 0.45);
    return svg(
      size,
      size,
      backdrop(size, size, pale, soft),
      behind,
      stand,
      placed(240, 264, 1, thing(pickPalette(random), random)),
    );
  };
}

const gold = '#f3cf8e';

export const productPicture = picture('product', {
  lipstick: onStand(
    ({ deep, main, accent }) =>
      shape('M-22-28V-96Q-22-112 22-128V-28Z', accent) +
      box(-28, -40, 56, 50, gold, 4) +
      box(-36, 6, 72, 114, deep, 8) +
      box(-26, 14, 8, 98, main, 4, 0.5),
  ),
  cream: onStand(
    ({ strong, pale, main, accent }) =>
      box(-92, -6, 184, 126, pale, 30) +
      box(-98, -58, 196, 60, strong, 16) +
      box(-84, -48, 168, 8, '#fff', 4, 0.35) +
      circle(0, 58, 30, main, 0.5) +
      circle(0, 58, 18, accent),
  ),
  perfume: onStand(
    ({ main, accent, strong }) =>
      box(-26, -124, 52, 44, strong, 8) +
      box(-16, -82, 32, 18, gold, 2) +
      box(-78, -66, 156, 186, main, 34, 0.85) +
      box(-62, 6, 124, 98, accent, 22, 0.7) +
      box(-56, -46, 14, 96, '#fff', 7, 0.5),
  ),
  dress: onStand(
    ({ strong, accent, soft }, random) =>
      line('M-40-132Q0-158 40-132M0-146V-164', '#8b7a92', 5) +
      shape('M-40-132L-30-126Q0-96 30-126L40-132 48-70 34-34 104 112Q0 138-104 112L-34-34-48-70Z', strong) +
      shape('M-38-40H38L34-28H-34Z', accent) +
      many(12, () => circle(random.int(-50, 50), random.int(0, 104), 5, soft, 0.9)),
  ),
  shirt: onStand(
    ({ strong, accent, pale }) =>
      shape('M-44-104Q0-74 44-104L112-66 84-4 60-16V118H-60V-16L-84-4-112-66Z', strong) +
      line('M-44-104Q0-66 44-104', pale, 8) +
      shape('M0 50C-50 12-32-30 0-8 32-30 50 12 0 50Z', accent),
  ),
  shoes: onStand(({ strong, accent, pale, main }) => {
    const shoe =
      shape('M-92 44V-30Q-60-14-36-40L34 8Q88 14 92 44Z', strong) +
      shape('M-92 44V10Q-60 20-50 44Z', accent) +
      line('M-26-30L-40-12M-8-18L-22 0M10-6L-4 12', pale, 7) +
      box(-96, 40, 192, 24, pale, 12) +
      box(-96, 52, 192, 12, main, 6);
    return placed(30, 18, 0.9, shoe) + placed(-14, 62, 1, shoe);
  }),
  bag: onStand(
    ({ strong, accent, main }) =>
      line('M-52-30C-52-142 52-142 52-30', strong, 13) +
      box(-106, -34, 212, 154, main, 26) +
      shape('M-106-10Q-106-34-80-34H80Q106-34 106-10V10Q0 74-106 10Z', strong) +
      box(-15, 22, 30, 36, gold, 8) +
      circle(0, 40, 5, accent),
  ),
  headphones: onStand(
    ({ strong, accent, pale, deep }) =>
      line('M-88 40C-100-150 100-150 88 40', strong, 20) +
      line('M-80 10C-84-124 84-124 80 10', pale, 5, 0.6) +
      box(-114, 4, 56, 110, accent, 26) +
      box(58, 4, 56, 110, accent, 26) +
      box(-70, 14, 20, 90, deep, 10) +
      box(50, 14, 20, 90, deep, 10),
  ),
  lamp: onStand(
    ({ strong, accent, deep }) =>
      circle(0, -40, 130, '#fff6cf', 0.5) +
      box(-6, -40, 12, 150, deep) +
      oval(0, 112, 120, 24, deep) +
      shape('M-44-120H44L92-10H-92Z', accent) +
      line('M-92-10H92', strong, 8) +
      line('M50-8V34', gold, 3) +
      circle(50, 38, 6, gold),
  ),
  mug: onStand(
    ({ strong, accent, pale }) =>
      line('M70-30q62 4 50 54t-60 40', strong, 18) +
      box(-84, -72, 168, 190, strong, 28) +
      oval(0, -68, 168, 30, pale) +
      oval(0, -64, 140, 20, '#8a5b46') +
      circle(0, 30, 40, pale) +
      circle(-14, 24, 5, '#3b2636') +
      circle(14, 24, 5, '#3b2636') +
      line('M-8 38Q0 46 8 38', '#3b2636', 4) +
      circle(-24, 38, 7, accent, 0.7) +
      circle(24, 38, 7, accent, 0.7),
  ),
  snack: onStand(({ strong, accent, pale, main }, random) => {
    const bits = many(7, () => {
      const [x, y] = [random.int(-40, 40), random.int(30, 84)];
      return (
        circle(x, y, 14, '#d99a5b') +
        circle(x - 4, y - 3, 3, '#7a4a2b') +
        circle(x + 5, y + 4, 2.5, '#7a4a2b')
      );
    });
    return (
      shape(
        'M-84-124L-72-112-60-124-48-112-36-124-24-112-12-124 0-112 12-124 24-112 36-124 48-112 60-124 72-112 84-124Q66 0 84 120H-84Q-66 0-84-124Z',
        strong,
      ) +
      oval(0, -40, 118, 64, pale) +
      line('M-34-40H34', main, 12) +
      line('M-22-24H22', accent, 7) +
      bits
    );
  }),
  plush: onStand(({ main, strong, pale, accent }) => {
    const ink = '#3b2636';
    return (
      oval(-52, 98, 62, 44, strong) +
      oval(52, 98, 62, 44, strong) +
      oval(0, 62, 132, 124, main) +
      oval(0, 70, 78, 78, pale) +
      circle(-58, -96, 28, main) +
      circle(58, -96, 28, main) +
      circle(-58, -96, 14, accent) +
      circle(58, -96, 14, accent) +
      oval(0, -42, 154, 132, main) +
      oval(0, -20, 60, 44, pale) +
      circle(-34, -48, 8, ink) +
      circle(34, -48, 8, ink) +
      oval(0, -30, 18, 12, ink) +
      line('M-10-16Q0-8 10-16', ink, 4) +
      shape('M0 16L-34 2V34ZM0 16L34 2V34Z', accent) +
      circle(0, 17, 8, strong)
    );
  }),
});
