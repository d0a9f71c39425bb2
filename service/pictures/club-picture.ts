import { heart } from '../../drawings/objects';
import { box, circle, placed, svg } from '../../drawings/svg';
import { picture } from './picture';
import { words } from './written';

/** How the members' badges of a club can look. */
export const clubColours = {
  rose: ['#ffd0e2', '#ff5c9b'],
  violet: ['#e2d0ff', '#9a5cf0'],
  sky: ['#cfe6ff', '#3f8fe0'],
  mint: ['#c9f2e2', '#2fae8b'],
  sun: ['#ffe9b8', '#f09a2d'],
} as const;
export type ClubTheme = keyof typeof clubColours;

const hearted = (theme: ClubTheme) => (_: unknown, seed: string) => {
  const [soft, strong] = clubColours[theme];
  return svg(
    96,
    96,
    placed(48, 46, 0.98, heart([soft, strong, strong])),
    words(seed, { x: 48, y: 57, size: 34, colour: '#fff', anchor: 'middle', weight: 800 }),
  );
};

const themes = Object.keys(clubColours) as ClubTheme[];

/** A heart in a club's colour with a level in it, which is the seed. */
export const clubPicture = picture(
  'club',
  Object.fromEntries(themes.map((theme) => [theme, hearted(theme)])) as Record<
    ClubTheme,
    ReturnType<typeof hearted>
  >,
);

/** The whole badge, for choosing among the themes. */
export const clubBadge = picture(
  'club-badge',
  Object.fromEntries(
    themes.map((theme) => {
      const [soft, strong] = clubColours[theme];
      const badge = svg(
        180,
        56,
        box(20, 8, 152, 40, strong, 20),
        box(20, 8, 152, 20, '#fff', 20, 0.16),
        circle(30, 28, 24, soft),
        placed(30, 28, 0.4, heart([soft, strong, strong])),
        words('真爱团', { x: 112, y: 37, size: 25, colour: '#fff', anchor: 'middle', weight: 700 }),
      );
      return [theme, () => badge];
    }),
  ) as Record<ClubTheme, () => string>,
);
