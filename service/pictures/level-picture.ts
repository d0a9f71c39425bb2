import { backdrop, box, circle, shape, svg } from '../../drawings/svg';
import { picture } from './picture';
import { words } from './written';

/** The colours climb with the level: from leaf to sky, rose, violet and gold. */
const ranks = [
  ['#c9efd8', '#4fb98a'],
  ['#bfe3ff', '#3f8fe0'],
  ['#ffc7e0', '#ee5c9b'],
  ['#dcc6ff', '#7d4fe0'],
  ['#ffe3a1', '#e09a2d'],
] as const;

const rankOf = (level: number) =>
  ranks[Math.min(Math.floor((level - 1) / 12), ranks.length - 1)] as (typeof ranks)[number];

const icon = (form: (strong: string) => string) => (_: unknown, seed: string) => {
  const level = Number(seed) || 1;
  const [soft, strong] = rankOf(level);
  return svg(
    96,
    96,
    form(strong),
    circle(48, 48, 30, soft),
    words(String(level), { x: 48, y: 59, size: 30, colour: strong, anchor: 'middle', weight: 800 }),
  );
};

/** It stands beside names, no higher than they are: the number must be large. */
const badge = (form: (strong: string) => string) => (_: unknown, seed: string) => {
  const level = Number(seed) || 1;
  const [soft, strong] = rankOf(level);
  return svg(
    108,
    48,
    box(16, 5, 90, 38, strong, 19),
    form(soft),
    words(String(level), { x: 74, y: 35, size: 31, colour: '#fff', anchor: 'middle', weight: 700 }),
  );
};

const star = (strong: string) => shape('M48 4L60 30 90 34 68 54 74 86 48 70 22 86 28 54 6 34 36 30Z', strong);
const shield = (strong: string) => shape('M48 4L88 18V50Q84 78 48 92 12 78 8 50V18Z', strong);

/** What shows a level: the users' is a star, the anchors' a shield. The seed is the level. */
export const levelPicture = picture('level', {
  'user-icon': icon(star),
  'user-badge': badge((soft) => shape('M26 6L32 18 46 20 36 30 38 44 26 37 14 44 16 30 6 20 20 18Z', soft)),
  'anchor-icon': icon(shield),
  'anchor-badge': badge((soft) => shape('M26 4L46 10V26Q44 40 26 46 8 40 6 26V10Z', soft)),
  background: (_, seed) => {
    const [soft, strong] = rankOf(Number(seed) || 1);
    return svg(
      360,
      200,
      backdrop(360, 200, strong, soft),
      circle(300, 30, 90, '#fff', 0.14),
      circle(40, 190, 70, '#fff', 0.14),
    );
  },
});
