/** Live rooms: fan clubs, ranks, tickets, and what the platform has to say. */
import { figure } from '../../service/pictures/figure';
import type { Drawing } from '../drawing';
import { momo } from '../mascot';
import { crown, diamond, gift, heart, sparkle, star } from '../objects';
import { fade, glow, INK, PINK, painted, VIOLET } from '../paint';
import { digit, medal, portraitRing, RANKS, type Rank } from '../ranks';
import * as signs from '../signs';
import { box, circle, line, many, oval, placed, shape } from '../svg';
import { TINTS, tile } from '../tile';

/**
 * Draws what live rooms show and lists it by asset path. Signs are strings of shapes round 0,0,
 * which `placed` moves to the middle of a canvas and scales, or which `tile` sets on a coloured
 * ground. Whatever depends on a place in the ranking takes a `Rank` counted from 0 and looks its
 * colours up with it. Everything is built once while the module loads, and a few drawings are
 * listed under two paths, which then share one object.
 */
const on = (size: number, shapes: string, height = size): Drawing => ({ width: size, height, shapes });

/** A pillar under a thick slab, whose front is dark enough to be written on. */
function pillar(rank: Rank, width: number, height: number): Drawing {
  // These three also colour the pillar's body, which runs from dark beneath the slab through main
  // and pale to a white with no opacity, so that its foot dissolves into whatever lies behind.
  const { light, main, dark } = RANKS[rank];
  // Indexed by rank, so the order must follow that of `RANKS`. The cast hides from the compiler
  // that a rank without an entry would give undefined.
  const pale = ['#fff0c9', '#eef1fb', '#ffeadd'][rank] as string;
  // One pair for each rank, for the slab's gradient: rank 1 takes '#7d8bbd' and '#56639a'. These
  // are kept apart from `RANKS` because the front needs deeper tones than the rest of the pillar.
  const front = [
    ['#d07c1f', '#a8560f'],
    ['#7d8bbd', '#56639a'],
    ['#b8644a', '#93452f'],
  ][rank] as string[];
  // The slab starts at y = 4, so it ends at 28 for the first rank and at 24 for the others. The
  // body starts at 14 and is painted first, which hides its upper edge behind the slab, and it is
  // 5 narrower on either side, so the slab juts out. The top face runs down to y = 7 and is
  // covered from 4 on, so no gap can open between the two.
  const slab = rank === 0 ? 24 : 20;
  return {
    width,
    height,
    shapes: [
      painted(
        fade([
          [dark, 0.1],
          [main, 0.4],
          [pale, 0.7],
          ['#ffffff', 1, 0],
        ]),
        (fill) => box(5, 14, width - 10, height - 14, fill),
      ),
      painted(fade([light, main]), (fill) => shape(`M12 0H${width - 12}L${width - 1} 7H1Z`, fill)),
      painted(fade(front), (fill) => box(0, 4, width, slab, fill, 4)),
      box(4, 5, width - 8, 1.5, light, 0.75, 0.6),
    ].join(''),
  };
}

/**
 * Used twice, one on the other: at 0.82 it is about 5.1 wide to either side of its middle, at 0.58
 * about 3.6. That leaves a pale rim of roughly 1.5 round the pink heart. Both are placed near 6.2
 * instead of 7, the middle of the canvas, which frees room at the lower right.
 */
const clubTagHeart =
  'M0 6C-2.500 4.500-6.200 1.500-6.200-2-6.200-6-1.400-6.400 0-3 1.400-6.400 6.200-6 6.200-2 6.200 1.500 2.500 4.500 0 6Z';

/**
 * The arcs of radius 5 at x = 21 and x = -21 bend inwards and bite a half circle out of each side.
 * The dashed tear line at x = 9 leaves a larger part from -21 to 9, whose middle is -6, and that
 * is where the sign goes. Paper, tear line and sign lie in one group, so the tilt of -10 turns
 * them together.
 */
const ticket = (colours: readonly string[], sign: string): Drawing =>
  on(
    48,
    placed(
      24,
      24,
      1,
      painted(fade(colours, [0, 0, 1, 1]), (fill) =>
        shape(
          'M-18-14H18Q21-14 21-11V-5A5 5 0 0 0 21 5V11Q21 14 18 14H-18Q-21 14-21 11V5A5 5 0 0 0-21-5V-11Q-21-14-18-14Z',
          fill,
        ),
      ) +
        `<path d="M9-11V11" stroke="#fff" stroke-width="1.800" stroke-dasharray="2.500 3" opacity=".8"/>` +
        placed(-6, 0, 1, sign),
      -10,
    ),
  );

/**
 * The line and the tick use the dark pink because the sign goes on a pink tile. On another tile
 * they would have to change with it. The rings begin 3 above the sheet, so they stick out at the
 * top.
 */
const calendar =
  box(-12, -10, 24, 22, '#fff', 5) +
  box(-12, -10, 24, 7, '#fff', 3) +
  line('M-6-13V-7M6-13V-7', '#fff', 3) +
  line('M-12-2H12', TINTS.pink[1], 1.5) +
  line('M-5 5L-1 8.500 6 2', TINTS.pink[1], 3);

/**
 * The lid ends at y = -2 and the box begins at -3, so they overlap by 1 and no seam shows. The
 * ribbon comes last, or the white parts would cover it, and its colour belongs to the butter tile.
 */
const present =
  box(-11, -3, 22, 15, '#fff', 3) +
  box(-13, -8, 26, 6, '#fff', 2) +
  line('M0-8C-4-15-10-13-7-8M0-8C4-15 10-13 7-8', '#fff', 2.6) +
  line('M0-7V12', TINTS.butter[1], 2.6);

/**
 * The star's scale counts inside the heart's own units. The icon then shrinks both by 0.4, so the
 * star ends up at 0.42 * 0.4 = 0.168.
 */
const clubHeart = placed(0, 0, 1, heart()) + placed(0, -1, 0.42, star(['#fff', '#fff3d0', '#ffe49a']));

/** The badge that goes before a member's name: the club's heart, then who it is. */
const nameplate =
  painted(fade(['#ffe7b0', '#ffb45e']), (fill) => box(-25, -12, 50, 24, fill, 7)) +
  painted(fade([PINK, VIOLET], [0, 0, 1, 0]), (fill) => box(-23, -10, 46, 20, fill, 5.5)) +
  placed(-11.5, 0.5, 0.19, heart(['#fff', '#ffe6f6', '#ffc0ea'])) +
  line('M1-3.500H17M1 3.500H10', '#fff', 3);

/** A star that races in. */
const entry =
  painted(fade([['#ff8fe0', 0, 0], '#ffb9ec'], [0, 0, 1, 0]), (fill) =>
    shape('M-26 14L4-14 14 2-20 18Z', fill),
  ) +
  painted(fade([['#ffc14f', 0, 0], '#ffd98a'], [0, 0, 1, 0]), (fill) =>
    shape('M-22 2L2-14 10-4-16 10Z', fill),
  ) +
  placed(10, -7, 0.3, star(), 12) +
  placed(-14, -12, 0.08, sparkle('#c8a5ff'));

/** A frame of hearts round a portrait that takes 72 of 100. */
const fanFrame = on(
  96,
  placed(
    48,
    48,
    1,
    painted(
      fade(['#ffc2ee', PINK, VIOLET], [0, 0, 1, 1]),
      (fill) => `<circle r="38" fill="none" stroke="${fill}" stroke-width="6"/>`,
    ) +
      `<circle r="35" fill="none" stroke="#fff" stroke-width="1.500" opacity=".85"/>` +
      placed(0, 38, 0.24, heart()) +
      placed(-27, -27, 0.12, heart()) +
      placed(28, -26, 0.13, sparkle('#ffd36e')),
  ),
);

/**
 * There is no ground behind the glows, so the page shows through between them. Each glow goes from
 * its colour to the same colour at opacity 0, which leaves no visible edge. The stars are
 * scattered by remainders instead of chance, so they come out alike every time: number 5 lies at
 * 415 % 375 = 40 and 235 % 130 = 105, with radius 1.8 and opacity 0.4.
 */
const closedSky: Drawing = {
  width: 375,
  height: 159,
  shapes: [
    painted(
      glow(
        [
          ['#8f5bff', 0, 0.7],
          ['#8f5bff', 1, 0],
        ],
        [0.5, 0.5, 0.5],
      ),
      (fill) => oval(70, 0, 360, 260, fill),
    ),
    painted(
      glow(
        [
          ['#ff5fc4', 0, 0.55],
          ['#ff5fc4', 1, 0],
        ],
        [0.5, 0.5, 0.5],
      ),
      (fill) => oval(330, 10, 320, 220, fill),
    ),
    many(14, (at) =>
      circle((at * 83) % 375, (at * 47) % 130, 0.8 + (at % 3) * 0.5, '#fff', 0.25 + (at % 4) * 0.15),
    ),
    placed(306, 50, 0.1, sparkle('#fff')),
  ].join(''),
};

/**
 * A ring made of two discs: 12 - 7.5 = 4.5 of white stays visible. The inner disc has the tile's
 * dark peach, and the slash ends about 7.1 from the middle, close enough for its thick stroke to
 * run into the ring.
 */
const ban = circle(0, 0, 12, '#fff') + circle(0, 0, 7.5, TINTS.peach[1]) + line('M-5-5L5 5', '#fff', 3.4);
/**
 * The mark inside is painted in the dark butter tone, so it looks cut out of the white triangle on
 * a butter tile.
 */
const warning =
  shape('M0-13Q2-13 3-11L14 9Q15 12 12 12H-12Q-15 12-14 9L-3-11Q-2-13 0-13Z', '#fff') +
  line('M0-5V2', TINTS.butter[1], 3.2) +
  circle(0, 7, 1.9, TINTS.butter[1]);

/**
 * The outer flame reaches down to 4 + 8.5 = 12.5 and the pale core to 7 + 4 = 11, so a rim of
 * colour stays under the core. Placed at 12 with scale 0.95, the foot lands at about 23.9, just
 * inside the canvas of 24.
 */
const flame =
  painted(fade(['#ffd36e', '#ff8a5c', '#ff4f86']), (fill) =>
    shape('M1-11C3-5 9-3 9 4A9 8.500 0 0 1-9 4C-9 0-6-2-5-5-3-4-2-3-2-1 0-4 1-7 1-11Z', fill),
  ) + shape('M0 1C2 3 4 4 4 7A4 4 0 0 1-4 7C-4 4-1 4 0 1Z', '#fff3c4');

/**
 * The tops and heights belong together: -1 + 8, -7 + 14 and -3 + 10 all give 7, so the bars stand
 * on one line. Changing one number of a pair lifts or sinks that bar. They start 5.5 apart and are
 * 3.5 wide, which leaves gaps of 2.
 */
const bars = (colour: string) =>
  many(3, (at) =>
    box(-7 + at * 5.5, [-1, -7, -3][at] as number, 3.5, [8, 14, 10][at] as number, colour, 1.7),
  );

const rankIcon = (rank: Rank) => on(24, placed(12, 12, 1, medal(rank)));
/**
 * The digit sits at y = 10 and not at 12, because the notch cuts the flag's lower edge up to 17 in
 * the middle and so moves the visual centre upwards.
 */
const flagOf = (rank: Rank) =>
  on(
    24,
    painted(fade([RANKS[rank].light, RANKS[rank].main, RANKS[rank].dark], [0, 0, 1, 1]), (fill) =>
      shape('M5 2H19Q21 2 21 4V19Q21 21 19 20L12 17 5 20Q3 21 3 19V4Q3 2 5 2Z', fill),
    ) + placed(12, 10, 0.62, digit(rank, INK, 3.6)),
  );

/**
 * The argument is markup for shapes, not words to be written. It must fill 20 by 14 by itself,
 * since nothing is put behind it.
 */
const liang = (text: string) => on(20, text, 14);
/** Three peaks for a number that is worth something. */
const premium =
  painted(fade(['#ffe9ae', '#ffc768'], [0, 0, 1, 0]), (fill) => box(0, 0, 20, 14, fill, 4)) +
  shape('M4 4.500L7 6.500 10 3 13 6.500 16 4.500 15 10.500H5Z', '#8a4d1c');

/**
 * What is passed as `colour` is the markup of a sign, painted last at 1.15 of its size. The disc
 * has radius 23, which leaves 1 free all round. The soft highlight reaches about 13.9 + 8 = 21.9
 * from the middle, so it stays within the disc without being clipped.
 */
const live = (colour: string): Drawing => ({
  width: 48,
  height: 48,
  shapes:
    painted(fade([PINK, VIOLET], [0, 0, 1, 1]), (fill) => circle(24, 24, 23, fill)) +
    circle(17, 12, 8, '#fff', 0.16) +
    placed(24, 24, 1.15, colour),
});
/**
 * Both icons of the navigation start from this sign, so the camera doesn't jump when one replaces
 * the other. It spans -11 to 12, and the second icon adds its waves outside that, from about 15
 * on.
 */
const cameraSign =
  box(-11, -7, 15, 14, '#fff', 4) + shape('M6-2L11-6Q12-6.500 12-5V5Q12 6.500 11 6L6 2Z', '#fff');

/** On it one sees what a filter does, so it has light, shade and a colour of everything. */
const portrait = on(
  64,
  painted(fade(['#bfe0ff', '#ffe3ec', '#ffd0a6']), (fill) => box(0, 0, 64, 64, fill)) +
    circle(52, 14, 9, '#fff6cf') +
    shape('M0 40Q16 28 34 40T64 36V64H0Z', '#9fd0a8') +
    placed(32, 31, 0.42, figure('woman', 'lin')),
);

export const pictures: Record<string, Drawing> = {
  'assets/icon/bottom_nav/live.png': live(cameraSign),
  'assets/icon/bottom_nav/live1.png': live(
    cameraSign + line('M-15-8Q-18 0-15 8M16-8Q19 0 16 8', '#fff', 2, 0.75),
  ),
  // The level stands over the lower right of the heart, and must be read.
  'assets/icon/live/fan_club_tag_badge_base.svg': on(
    14,
    painted(fade(['#ffffff', '#ffe9f8']), (fill) => placed(6.2, 6.3, 0.82, shape(clubTagHeart, fill))),
  ),
  'assets/icon/live/fan_club_tag_badge_overlay.svg': on(
    14,
    placed(6.2, 6.2, 0.58, shape(clubTagHeart, '#ff5fc0')),
  ),
  'assets/icon/live/live_ticket_preview_card_wave.svg': {
    width: 120,
    height: 168,
    shapes:
      painted(fade(['#ffffff', '#fff0fa']), (fill) => box(0, 0, 120, 168, fill, 10)) +
      shape('M0 128C26 116 44 140 68 130S108 118 120 126V158Q120 168 110 168H10Q0 168 0 158Z', '#ffdcf4') +
      shape('M0 142C30 130 54 152 80 142S112 134 120 138V158Q120 168 110 168H10Q0 168 0 158Z', '#f3dcff'),
  },
  'assets/images/live/beauty_preview_filter.png': portrait,
  'assets/images/live/beauty_preview_skin.png': portrait,
  'assets/images/live/diamond.png': on(24, placed(12, 11.5, 0.22, diamond())),
  'assets/images/live/fan_pillar_first_avatar.png': on(80, placed(40, 40, 1, portraitRing(0, 27))),
  'assets/images/live/fan_pillar_second_avatar.png': on(80, placed(40, 40, 1, portraitRing(1, 23))),
  'assets/images/live/fan_pillar_third_avatar.png': on(80, placed(40, 40, 1, portraitRing(2, 23))),
  'assets/images/live/fan_pillar_first.svg': pillar(0, 114, 216),
  'assets/images/live/fan_pillar_second.svg': pillar(1, 90, 210),
  'assets/images/live/fan_pillar_third.svg': pillar(2, 90, 210),
  'assets/images/live/ic_hot@2x.png': on(24, placed(12, 12, 0.95, flame)),
  'assets/images/live/ic_live_playing@2x.png': on(20, placed(10.5, 11, 1, bars('#fff'))),
  'assets/images/live/ic_top_1_2x.png': rankIcon(0),
  'assets/images/live/ic_top_2_2x.png': rankIcon(1),
  'assets/images/live/ic_top_3_2x.png': rankIcon(2),
  'assets/images/live/live_fan_ranking_one.svg': flagOf(0),
  'assets/images/live/live_fan_ranking_two.svg': flagOf(1),
  'assets/images/live/live_fan_ranking_three.svg': flagOf(2),
  'assets/images/live/live_check_ban.png': tile('peach', ban, 64),
  'assets/images/live/live_check_up_warning.png': tile('butter', warning, 64),
  'assets/images/live/live_content_disclaimer_notice.png': tile('violet', signs.speaker),
  'assets/images/live/live_closed_bj.svg': closedSky,
  'assets/images/live/live_fan_avatar_frame.png': fanFrame,
  'assets/images/live/live_fan_check_gift.png': tile('butter', present),
  'assets/images/live/live_fan_check_gift_red.svg': on(
    24,
    placed(12, 12.5, 0.24, gift(['#ff9fbb', '#ff3f77'])),
  ),
  'assets/images/live/live_fan_check_in.png': tile('pink', calendar),
  'assets/images/live/live_fan_check_message.png': tile('sky', signs.bubble(signs.dots(TINTS.sky[1]))),
  'assets/images/live/live_fan_club_icon.png': on(40, placed(20, 21, 0.4, clubHeart)),
  'assets/images/live/live_fan_entry.webp': on(56, placed(30, 28, 1, entry)),
  'assets/images/live/live_fan_gift.png': on(56, placed(28, 29, 0.52, gift())),
  'assets/images/live/live_fan_icon.png': on(
    56,
    placed(28, 34, 0.26, momo({ eyes: 'happy', mouth: 'laugh', arms: [150, 150] })) +
      placed(46, 10, 0.14, heart()),
  ),
  'assets/images/live/live_fan_love.png': on(67, placed(33.5, 30, 0.62, heart()), 58),
  'assets/images/live/live_fan_love_icon.png': on(
    80,
    placed(34, 46, 0.6, heart(), -12) + placed(58, 26, 0.34, heart(['#ffe0f5', '#ff9fdc', '#f470c6']), 14),
  ),
  'assets/images/live/live_fan_nameplate_icon.png': on(56, placed(28, 28, 1, nameplate)),
  'assets/images/live/live_monthly_pass.png': ticket(
    ['#ffd98a', '#ff9d5c'],
    placed(0, 0, 0.17, crown(['#fff', '#fff6dc', '#ffe9b4'])),
  ),
  'assets/images/live/live_tickets_pass.png': ticket(
    [PINK, VIOLET],
    placed(0, 0, 0.18, star(['#fff', '#fff', '#ffe9fb'])),
  ),
  'assets/images/live/live_pretty_no_liang.webp': liang(premium),
  'assets/images/live/live_pretty_no_liang_legacy.svg': liang(premium),
};
