/** One's own pages: certificates, levels, wallet, partners, youth mode. */
import { figure } from '../../service/pictures/figure';
import type { Drawing } from '../drawing';
import { momo } from '../mascot';
import { cloud, coin, crown, diamond, gift, heart, sparkle, star } from '../objects';
import { fade, glow, PINK, painted, VIOLET } from '../paint';
import { portraitRing, RANKS, type Rank } from '../ranks';
import * as signs from '../signs';
import { box, circle, line, many, oval, placed, shape } from '../svg';
import { TINTS, tile } from '../tile';

/**
 * The height comes after the shapes and falls back to the width, so a square icon gives one
 * number: a width of 48 alone makes 48 by 48, while 150 with a last argument of 94 makes 150 by
 * 94.
 */
const on = (width: number, shapes: string, height = width): Drawing => ({ width, height, shapes });
/**
 * Both stops carry the same colour and only the opacity falls, from the given value to 0, so the
 * oval has no visible rim and several can overlap and blend.
 */
const light = (x: number, y: number, width: number, height: number, colour: string, opacity = 0.7) =>
  painted(
    glow(
      [
        [colour, 0, opacity],
        [colour, 1, 0],
      ],
      [0.5, 0.5, 0.5],
    ),
    (fill) => oval(x, y, width, height, fill),
  );

/** The top of a page: colour that has gone where the text begins. */
const header = (
  height: number,
  [from, left, right]: readonly [string, string, string],
  guests: string,
): Drawing => ({
  width: 375,
  height,
  shapes: [
    fadingOut(
      height,
      box(0, 0, 375, height, from) +
        light(30, 20, 340, height * 1.2, left) +
        light(350, 50, 340, height * 1.2, right),
    ),
    guests,
  ].join(''),
});

/** Nothing of the shapes is left at the foot, whatever they are. */
function fadingOut(height: number, shapes: string): string {
  // In a mask, opaque white keeps what lies under it and transparent white removes it, so both
  // stops are white and only the opacity changes. On a header 300 high the shapes stay whole for
  // the first 90 units, 0.3 of the height, and then thin out to nothing at 300.
  const left = fade([
    ['#fff', 0.3],
    ['#fff', 1, 0],
  ]);
  // The gradient's definition has to be written along with the mask, or the fill would point at
  // nothing. The mask's id is a fixed word, so a second call inside the same drawing would repeat
  // it. The header adds its guests after this group, which is why they keep their full strength
  // down to the foot.
  return `${left.defined}<mask id="left">${box(0, 0, 375, height, left.fill)}</mask><g mask="url(#left)">${shapes}</g>`;
}

/**
 * The colours run from the top left corner to the bottom right one. The two pale circles are
 * measured from the right edge and the height, so they follow the card's size: at 343 by 140 they
 * sit at (303, 146) with radius 98 and at (253, -14) with radius 58.8, both reaching over the
 * edge. The guests come last and lie on top.
 */
const card = (width: number, height: number, colours: readonly string[], guests: string): Drawing => ({
  width,
  height,
  shapes: [
    painted(fade(colours, [0, 0, 1, 1]), (fill) => box(0, 0, width, height, fill, 16)),
    `<g opacity=".16">${circle(width - 40, height + 6, height * 0.7, '#fff')}${circle(width - 90, -14, height * 0.42, '#fff')}</g>`,
    guests,
  ].join(''),
});

/** Frames of the support ranking; the portrait's place is where the page puts it. */
const supporter = (rank: Rank): Drawing =>
  rank === 0
    ? on(95, placed(47.5, 58.25, 1, portraitRing(0, 31)), 110)
    : on(85, placed(42.5, 49, 1, portraitRing(rank, 28)), 98);

/** An identity card, lying a little turned. */
const idCard = (inner: string) =>
  painted(
    fade(['#ffffff', '#f3e9ff']),
    (fill) => box(-62, -40, 124, 80, '#d5bdf6', 10) + box(-60.5, -38.5, 121, 77, fill, 9),
  ) + inner;
const face = circle(0, -9, 11, '#c9a4f7') + shape('M-18 18C-18 6-9 4 0 4S18 6 18 18Z', '#c9a4f7');
/**
 * Three rows at y -18, -2 and 14, each starting at x -46 and ending at 0, -8 or 4. The list of
 * ends is read by the row's number, so a fourth row needs a fourth end. The longest stops at 4,
 * short of the portrait, whose left side is at 34 - 18 = 16.
 */
const lines = many(3, (at) => line(`M-46 ${at * 16 - 18}H${[0, -8, 4][at]}`, '#dccbf5', 6));
/**
 * The star shares the circle's centre, (-34, -10), and has to move with it. Two of the lines start
 * at -8, clear of the circle's right side at -19; the third lies at y 22, below the circle, and so
 * may start at -46. In these paths a minus sign also parts two numbers: M-8-18 means x -8, y -18.
 */
const emblem =
  painted(fade(['#ffd9a0', '#ff9d6b']), (fill) => circle(-34, -10, 15, fill)) +
  placed(-34, -10, 0.18, star(['#fff', '#fff', '#fff'])) +
  line('M-8-18H40M-8-2H28M-46 22H44', '#dccbf5', 6);
const portraitSide = placed(34, 4, 1, face) + lines;

const certificate = (tint: keyof typeof TINTS, sign: string): Drawing => tile(tint, sign, 56);
const userSign = circle(0, -5, 6, '#fff') + shape('M-11 12C-11 3-6 2 0 2S11 3 11 12Z', '#fff');
/**
 * The colour has to stay written as #fff in both parts, because the anchor's grade picture
 * recolours the finished string with replaceAll. Written as #ffffff, it would turn into
 * #b870fefff, which is no valid colour, and a word such as white would be left as it is.
 */
const micSign =
  box(-4.5, -13, 9, 16, '#fff', 4.5) + line('M-9-2C-9 10 9 10 9-2M0 7V12M-5 12.500H5', '#fff', 2.6);

/** How an examination stands: its paper, and a seal that tells the result. */
const result = (seal: string, pose: Parameters<typeof momo>[0]): Drawing =>
  on(
    120,
    oval(60, 112, 80, 9, '#e1cff8', 0.6) +
      placed(50, 66, 0.42, momo(pose)) +
      placed(92, 78, 1, seal) +
      placed(100, 24, 0.1, sparkle('#ff9fe0')),
  );
/**
 * The white circle of radius 20 shows 3 units wide around the coloured one of 17, as a rim that
 * parts the seal from Momo behind it. The sign is a path around zero, drawn last; result then
 * moves the whole to (92, 78).
 */
const seal = (colours: readonly string[], sign: string) =>
  painted(fade(colours), (fill) => circle(0, 0, 20, '#fff') + circle(0, 0, 17, fill)) +
  line(sign, '#fff', 4.5);

/**
 * Everything is drawn around zero and moved to the middle of the 40 by 40 canvas at once. The ring
 * is an open curve painted over the ball, so it seems to pass in front, and the sign comes after
 * it so that the ring cannot cross it out.
 */
const planet = (colours: readonly string[], ring: string, sign: string): Drawing =>
  on(
    40,
    placed(
      20,
      20,
      1,
      painted(glow(colours), (fill) => circle(0, 0, 13, fill)) +
        line('M-17 5C-22 12-8 10 4 4S20-9 16-10', ring, 3) +
        sign,
    ),
  );

/** Beside a name, where it is as large as a letter. */
const gender = (colours: readonly string[], sign: string): Drawing =>
  on(
    24,
    painted(fade(colours, [0.2, 0, 0.8, 1]), (fill) => circle(12, 12, 12, fill)) +
      placed(12, 12, 1, line(sign, '#fff', 2.4)),
  );

/**
 * The handle is painted first, so its top at y -40 disappears behind the canopy, whose crown is at
 * -44. The lower edge has six scallops, meeting at x -33, -17, 0, 17 and 33. The callers size it
 * with their own placed: at 0.3 the canopy's 100 units become 30, nearly the width of the 32 wide
 * icon.
 */
const umbrella = (scale: number) =>
  placed(
    0,
    0,
    scale,
    line('M0-40V34Q0 44-9 44-17 44-17 36', '#a26df0', 5) +
      painted(fade([PINK, VIOLET], [0, 0, 1, 1]), (fill) =>
        shape(
          'M-50-2C-50-58 50-58 50-2Q42-10 33-2 25-10 17-2 8-10 0-2-8-10-17-2-25-10-33-2-42-10-50-2Z',
          fill,
        ),
      ) +
      shape('M0-43C-16-34-17-16-17-2-8-10 8-10 17-2 17-16 16-34 0-43Z', '#fff', 0.25),
  );

/**
 * The bubble's body reaches from y -24 to 20 and the tail goes on to 32. The dots sit at -2, the
 * middle of the body and not of the whole shape, at x -16, 0 and 16.
 */
const chat = (colour: string) =>
  painted(fade([colour, VIOLET], [0, 0, 1, 1]), (fill) =>
    shape('M-30-24H30Q40-24 40-14V10Q40 20 30 20H4L-10 32V20H-30Q-40 20-40 10V-14Q-40-24-30-24Z', fill),
  ) + many(3, (at) => circle(at * 16 - 16, -2, 4.5, '#fff'));

/**
 * The arcs of radius 5 on both sides have the sweep flag 0, which bends them inwards as notches;
 * with 1 they would bulge out. Unlike the signs, these shapes carry the coordinates of a 64 by 64
 * canvas, so the picture uses them without placing them.
 */
const tickets =
  placed(
    30,
    36,
    1,
    painted(fade([PINK, VIOLET], [0, 0, 1, 1]), (fill) =>
      shape('M-22-13H22V-5A5 5 0 0 0 22 5V13H-22V5A5 5 0 0 0-22-5Z', fill),
    ) + placed(0, 0, 0.17, star(['#fff', '#fff', '#fff'])),
    -14,
  ) + placed(46, 20, 0.08, sparkle('#ffb545'));

const row = (tint: keyof typeof TINTS, sign: string): Drawing => tile(tint, sign, 32);

/**
 * One hexagon three times: the second is the first moved by (8, 5), the third by (16, 0), so
 * neighbours meet at the corners (9, 9) and (17, 9). The third reaches x 25, past the 23 by 16
 * drawing that holds it, and the mesh seems to go on beyond the edge.
 */
const mesh = line(
  'M1 4L5 1.500 9 4V9L5 11.500 1 9ZM9 9L13 6.500 17 9V14L13 16.500 9 14ZM17 4L21 1.500 25 4V9L21 11.500 17 9Z',
  '#ffd295',
  0.8,
  0.45,
);
/**
 * It fills 24 by 14 exactly, from a half circle of radius 7 on the left to a slanted right end,
 * and its picture passes that same height of 14. The gradient runs from left to right only, as
 * both of its y values are 0.
 */
const cap =
  painted(fade(['#ffe6b0', '#ffc36b'], [0, 0, 1, 0]), (fill) =>
    shape('M7 0H24L21 14H7A7 7 0 0 1 7 0Z', fill),
  ) + shape('M7 4.500L10 6.500 13 3 16 6.500 19 4.500 18 10.500H8Z', '#7d3c12');

/**
 * The keys are asset paths and have to be kept letter for letter, with endings such as .png or
 * .webp although the values are vector shapes. The record is built when the module loads, so the
 * constants it uses have to stand above it, or reading them would throw.
 */
export const pictures: Record<string, Drawing> = {
  'assets/images/general/girl.svg': gender(
    TINTS.pink,
    'M0-6.500A4 4 0 1 1-.1-6.500ZM0 1.500V7.500M-3 4.700H3',
  ),
  'assets/images/general/man.svg': gender(
    TINTS.sky,
    'M-2-1.500A4 4 0 1 1-2.100-1.500ZM1-1L6-6M1.800-6H6V-1.800',
  ),
  'assets/images/mine/clan_chief_bj.png': card(
    343,
    140,
    ['#ffb48f', '#ff7bb9', '#c777ff'],
    placed(292, 66, 0.72, crown()),
  ),
  'assets/images/mine/fan_crown.png': on(48, placed(24, 26, 0.44, crown())),
  'assets/images/mine/fan_help_bj.webp': {
    width: 375,
    height: 812,
    shapes: [
      painted(fade(['#ffe4ad', ['#fff3da', 0.3], ['#fffdf8', 0.6], '#ffffff']), (fill) =>
        box(0, 0, 375, 812, fill),
      ),
      light(60, 60, 380, 340, '#ffc2e6', 0.6),
      light(340, 130, 380, 360, '#ffd27a', 0.6),
      placed(40, 120, 0.2, star(), -16),
      placed(338, 96, 0.16, star(), 18),
      placed(300, 210, 0.1, sparkle('#fff')),
    ].join(''),
  },
  'assets/images/mine/fan_help_icon.png': on(
    101,
    placed(46, 56, 0.8, star(), -10) +
      placed(78, 26, 0.3, heart(), 14) +
      placed(84, 78, 0.12, sparkle('#ffb545')),
    103,
  ),
  'assets/images/mine/fan_help_top1.png': supporter(0),
  'assets/images/mine/fan_help_top2.png': supporter(1),
  'assets/images/mine/fan_help_top3.png': supporter(2),
  'assets/images/mine/fun_bj.png': header(
    183,
    ['#ffdcf4', '#ffaee6', '#cdb1ff'],
    placed(336, 30, 0.26, heart(['#ffe6f7', '#ffb9ea', '#f08fd6']), 14) + placed(308, 42, 0.13, heart(), -12),
  ),
  'assets/images/mine/gift_tickets.png': on(64, tickets),
  'assets/images/mine/ic_mine_account.png': row('violet', userSign),
  'assets/images/mine/ic_mine_auth.png': row('mint', signs.shield(line('M-5 0L-1 4 6-4', TINTS.mint[1], 3))),
  'assets/images/mine/ic_mine_customer_service.png': row('butter', signs.headset),
  'assets/images/mine/ic_mine_dynamics.png': row('pink', signs.pictureSign(TINTS.pink[1])),
  'assets/images/mine/ic_mine_settings.png': row(
    'sky',
    line('M-11-5H11M-11 5H11', '#fff', 3) + circle(-4, -5, 4.5, '#fff') + circle(5, 5, 4.5, '#fff'),
  ),
  'assets/images/mine/id_camera.png': on(
    48,
    placed(
      24,
      25,
      1,
      painted(
        fade(TINTS.violet),
        (fill) => box(-18, -11, 36, 25, fill, 7) + shape('M-7-15H7L10-10H-10Z', fill),
      ) +
        circle(0, 2, 8, '#fff') +
        circle(0, 2, 4.5, TINTS.violet[1]),
    ),
  ),
  'assets/images/mine/id_emblem.png': on(150, placed(75, 47, 1, idCard(emblem)), 94),
  'assets/images/mine/id_portrait.png': on(150, placed(75, 47, 1, idCard(portraitSide)), 94),
  'assets/images/mine/id_handheld.png': on(
    150,
    placed(54, 50, 0.42, momo({ eyes: 'open', arms: [30, 84] })) +
      placed(112, 58, 0.42, idCard(portraitSide), 6),
    94,
  ),
  'assets/images/mine/mine_anchor_center_bill_png.png': tile(
    'butter',
    signs.receipt + line('M-5-7H5M-5-1H5M-5 5H0', TINTS.butter[1], 2.4),
  ),
  'assets/images/mine/mine_certification_anchor.webp': certificate('pink', micSign),
  'assets/images/mine/mine_certification_bj.png': header(
    220,
    ['#efe2ff', '#ffb8e9', '#b9a6ff'],
    placed(304, 122, 0.5, momo({ eyes: 'happy', arms: [30, 60] })) +
      placed(
        262,
        148,
        0.9,
        painted(fade(['#dcc0ff', '#9f6bf0']), (fill) =>
          shape(
            'M0-22C6-18 13-16 19-16 21-16 21-14 21-12 21 5 13 17 0 23-13 17-21 5-21-12-21-14-21-16-19-16-13-16-6-18 0-22Z',
            fill,
          ),
        ) + line('M-8 1L-2 7 9-5', '#fff', 4.5),
      ),
  ),
  'assets/images/mine/mine_certification_front_view.png': on(
    190,
    painted(fade(['#f6eeff', '#dcc6ff']), (fill) => box(0, 0, 190, 170, fill)) +
      placed(95, 78, 0.98, figure('woman', 'lin')),
    170,
  ),
  'assets/images/mine/mine_certification_personal.webp': certificate('violet', userSign),
  'assets/images/mine/mine_certification_receiving_payment.webp': certificate(
    'mint',
    signs.wallet + circle(6, 2, 3, TINTS.mint[1]),
  ),
  'assets/images/mine/mine_gift_list_bg.png': card(
    343,
    120,
    ['#ffe1f5', '#f0defF', '#dcd0ff'],
    placed(292, 64, 0.62, gift(), 8) + placed(246, 34, 0.2, heart()),
  ),
  'assets/images/mine/mine_grade_anchor.png': on(
    120,
    placed(
      56,
      68,
      0.46,
      momo({ eyes: 'happy', mouth: 'laugh', arms: [30, 120], onHead: placed(0, -84, 0.7, crown()) }),
    ) + placed(102, 40, 1.5, micSign.replaceAll('#fff', '#b870fe'), 14),
  ),
  'assets/images/mine/mine_grade_user.png': on(
    120,
    placed(58, 68, 0.46, momo({ eyes: 'stars', mouth: 'laugh', arms: [150, 150] })) +
      placed(104, 24, 0.26, star(), 12) +
      placed(16, 30, 0.18, star(), -14),
  ),
  'assets/images/mine/mine_grade_avatar_frame.png': on(96, placed(48, 50, 1, portraitRing(0, 33))),
  'assets/images/mine/mine_grade_bj.png': on(
    400,
    light(200, 150, 400, 360, '#9a5bff', 0.75) +
      light(90, 90, 260, 240, '#ff5fcb', 0.5) +
      light(320, 110, 240, 220, '#5f8bff', 0.45) +
      many(16, (at) =>
        circle((at * 97) % 400, (at * 61) % 300, 1 + (at % 3) * 0.6, '#fff', 0.2 + (at % 4) * 0.15),
      ) +
      placed(330, 70, 0.14, sparkle('#fff')) +
      placed(60, 150, 0.1, sparkle('#fff')),
  ),
  'assets/images/mine/mine_grade_chatting_ith_airbags.png': on(
    80,
    placed(40, 40, 0.8, chat(PINK)) + placed(66, 16, 0.13, sparkle('#ffd36e')),
  ),
  'assets/images/mine/mine_header.png': header(
    300,
    ['#ffe2f6', '#ffb2e6', '#bda9ff'],
    placed(82, 118, 0.8, cloud('#fff', 0.75)) +
      placed(306, 84, 0.6, cloud('#fff', 0.7)) +
      placed(214, 60, 0.12, sparkle('#fff')) +
      placed(324, 158, 0.09, sparkle('#fff')),
  ),
  'assets/images/mine/mine_planet_female.png': planet(
    ['#ffe0f5', '#ff9fdc', '#f062bd'],
    '#ffd36e',
    line('M0-6.500A4 4 0 1 1-.1-6.500ZM0 2V8M-3 5H3', '#fff', 2),
  ),
  'assets/images/mine/mine_planet_male.png': planet(
    ['#dbe9ff', '#8fb6ff', '#5b83ec'],
    '#ffd36e',
    line('M-2-2A4 4 0 1 1-2.100-2ZM1-1L6-6M2-6H6V-2', '#fff', 2),
  ),
  'assets/images/mine/mine_pretty_number_bj.png': header(220, ['#fff0cd', '#ffd0a0', '#ffb7e4'], ''),
  'assets/images/mine/mine_profile_background_placeholder.svg': header(
    260,
    ['#eae2ff', '#ffc4ec', '#b9c4ff'],
    '',
  ),
  'assets/images/mine/mine_profile_panel_bg.png': on(
    375,
    painted(fade(['#fff7fd', '#ffffff']), (fill) => shape('M0 24Q0 0 24 0H351Q375 0 375 24V300H0Z', fill)) +
      light(340, 20, 220, 140, '#e6d3ff', 0.6),
    300,
  ),
  // It stands among the side menu's line icons.
  'assets/images/mine/mine_setting_fan.png': on(
    24,
    line(
      'M12 20.5C7 17.4 3 13.8 3 9.4 3 3.6 9.8 2.4 12 6.5 14.2 2.4 21 3.6 21 9.4 21 13.8 17 17.4 12 20.5Z',
      '#272727',
      1.5,
    ),
  ),
  'assets/images/mine/mine_sidebar_bg.webp': {
    width: 300,
    height: 812,
    shapes: [
      painted(fade(['#ffe6f7', ['#f6edff', 0.4], '#fdfbff']), (fill) => box(0, 0, 300, 812, fill)),
      light(260, 40, 300, 320, '#cbb0ff', 0.7),
      light(20, 220, 260, 300, '#ffbfec', 0.6),
      light(220, 720, 340, 300, '#ffd9f3', 0.7),
      placed(52, 70, 0.1, sparkle('#fff')),
    ].join(''),
  },
  'assets/images/mine/mine_wallet_bg.png': header(
    320,
    ['#ffd6ea', '#ff9fcf', '#ffc59b'],
    placed(330, 90, 0.1, sparkle('#fff')),
  ),
  'assets/images/mine/mine_wallet_ipImage.png': on(
    118,
    placed(50, 58, 0.44, momo({ eyes: 'happy', mouth: 'laugh', arms: [30, 96] })) +
      placed(92, 52, 0.38, diamond()) +
      placed(86, 88, 0.26, coin()) +
      placed(104, 22, 0.1, sparkle('#fff')),
    106,
  ),
  'assets/images/mine/partner_agreed_true.svg': on(
    24,
    circle(12, 12, 10, '#ff9d5c') + line('M7.500 12.300L10.700 15.500 16.500 9.300', '#fff', 2.2),
  ),
  'assets/images/mine/partner_bj.webp': header(
    260,
    // Its page is the one dark one.
    ['#4a2b3a', '#8a5a34', '#7a3a66'],
    placed(298, 130, 0.5, momo({ eyes: 'wink', arms: [30, 130], holds: placed(0, 10, 0.7, coin()) })),
  ),
  'assets/images/mine/partner_cart_bj.png': card(
    343,
    200,
    ['#ffa56b', '#ff7a8e', '#f063b6'],
    placed(300, 56, 0.1, sparkle('#fff')),
  ),
  'assets/images/mine/partner_icon_bj.png': on(
    48,
    painted(fade(['#fff3e3', '#ffe0ec'], [0, 0, 1, 1]), (fill) => circle(24, 24, 23, fill)),
  ),
  'assets/images/mine/real_name_err.png': result(seal(['#ff9fa8', '#fb5f73'], 'M-5-5L5 5M5-5L-5 5'), {
    eyes: 'sad',
    mouth: 'sad',
  }),
  'assets/images/mine/real_name_submit.png': result(seal(['#ffd98a', '#ffa445'], 'M0-7V0L5 4'), {
    eyes: 'left',
    arms: [30, 60],
  }),
  'assets/images/mine/real_name_success.png': result(seal(['#9be8c9', '#3fc08f'], 'M-6 0L-1.500 5 7-5'), {
    eyes: 'happy',
    mouth: 'laugh',
    arms: [150, 60],
  }),
  'assets/images/mine/youth_mode_guardian.webp': on(
    180,
    oval(90, 168, 130, 13, '#e1cff8', 0.6) +
      placed(118, 82, 1.2, umbrella(1), -14) +
      placed(76, 114, 0.52, momo({ eyes: 'happy', arms: [30, 110] })) +
      placed(26, 48, 0.15, sparkle('#ff9fe0')),
  ),
  'assets/images/mine/youth_mode_prompt.webp': on(
    117,
    placed(80, 56, 0.72, umbrella(1), -14) + placed(47, 76, 0.4, momo({ eyes: 'open', arms: [30, 110] })),
    119,
  ),
  'assets/images/mine/youth_mode_umbrella.png': on(32, placed(16, 16, 0.3, umbrella(1), 12)),
  'assets/images/mine/mine_pretty_no_crown.svg': on(24, placed(12, 13, 0.24, crown(), -14)),
  'assets/images/mine/mine_pretty_no_honeycomb.svg': { width: 23, height: 16, shapes: mesh },
  'assets/images/mine/mine_pretty_no_liang_cap.svg': on(24, cap, 14),
  'assets/images/mine/premium_number.svg': on(
    46,
    painted(fade([RANKS[0].light, RANKS[0].main, RANKS[0].dark], [0, 0, 1, 1]), (fill) =>
      circle(23, 23, 22, fill),
    ) +
      circle(23, 23, 17, '#7d3c12') +
      placed(23, 24, 0.3, crown()),
  ),
  'assets/images/mine/true_green.svg': on(
    24,
    circle(12, 12, 10, '#3fc08f') + line('M7.500 12.300L10.700 15.500 16.500 9.300', '#fff', 2.2),
  ),
};
