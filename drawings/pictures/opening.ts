/** What one sees while the app opens, and where one signs in. */
import { mark, widthOf, word } from '../brand';
import type { Drawing } from '../drawing';
import { momo } from '../mascot';
import { cloud, heart, sparkle, star } from '../objects';
import { fade, glow, PINK, painted, VIOLET } from '../paint';
import { box, circle, line, many, oval, placed, shape } from '../svg';

/**
 * A round patch of light with no visible rim: the gradient has `opacity` at its centre (stop 0)
 * and none at its edge (stop 1), so the circle melts into whatever was drawn before it.
 */
const light = (x: number, y: number, radius: number, colour: string, opacity = 1) =>
  painted(
    glow(
      [
        [colour, 0, opacity],
        [colour, 1, 0],
      ],
      [0.5, 0.5, 0.5],
    ),
    (fill) => circle(x, y, radius, fill),
  );

/** Hills of cloud at the foot of a tall picture. */
const clouds = (top: number) =>
  painted(fade(['#ffffff', '#ffe3f8']), (fill) =>
    shape(
      `M0 ${top + 30}C40 ${top - 14} 96 ${top + 2} 124 ${top + 26} 150 ${top - 30} 232 ${top - 30} 262 ${top + 16} 300 ${top - 14} 350 ${top - 4} 375 ${top + 24}V812H0Z`,
      fill,
    ),
  );

/**
 * The full-size box is opaque and has to come first, or it would hide the rest. The three lights
 * tint it, and the clouds and sparkles lie over them.
 */
const loginBackground: Drawing = {
  width: 375,
  height: 812,
  shapes: [
    painted(fade(['#ffe4f7', ['#fbf1ff', 0.42], '#ffffff']), (fill) => box(0, 0, 375, 812, fill)),
    light(330, 70, 190, '#cbb0ff', 0.75),
    light(20, 150, 170, '#ffb8e9', 0.8),
    light(210, 330, 160, '#ffe9c2', 0.6),
    placed(330, 196, 0.62, cloud('#ffffff', 0.85)),
    placed(58, 232, 0.55, cloud('#ffffff', 0.9)),
    placed(332, 248, 0.16, sparkle('#ff9fe0')),
    placed(40, 96, 0.12, sparkle('#ffffff')),
    placed(280, 52, 0.1, sparkle('#ffffff')),
  ].join(''),
};

/**
 * A part of the name as a picture just as wide as its letters. Two parts made this way both run
 * through the whole fade from pink to violet. The mask's id is fixed, so such a picture needs an
 * SVG document of its own.
 */
const name = (text: string): Drawing => {
  // Used without `painted`, since the definition has to stand before the mask while the fill goes
  // on the box behind the letters. White letters in the mask let that box through.
  const colours = fade([PINK, VIOLET]);
  return {
    width: widthOf(text),
    height: 46,
    // A gradient fits each letter's own box, so the word is cut out of one field of colour.
    shapes: `${colours.defined}<mask id="word">${word(text, '#fff')}</mask><g mask="url(#word)">${box(0, 0, widthOf(text), 46, colours.fill)}</g>`,
  };
};

/**
 * Drawn about its own middle, so that a hand can hold and turn it there. The screen leaves a rim
 * of 4 at the sides and 5 above and below; the three dots stand at -8, 0 and 8.
 */
const phone =
  painted(
    fade(['#ffffff', '#ecdcff']),
    (fill) => box(-21, -34, 42, 68, '#a874f3', 10) + box(-17, -29, 34, 58, fill, 6),
  ) +
  circle(0, -10, 8, '#ff8fd6') +
  many(3, (at) => circle(-8 + at * 8, 12, 2.6, '#b98af7'));

const hello: Drawing = {
  width: 120,
  height: 120,
  shapes: [
    oval(60, 112, 76, 9, '#d9c0f8', 0.5),
    placed(54, 62, 0.46, momo({ eyes: 'wink', arms: [150, 96], holds: placed(10, 2, 1.1, phone, 10) })),
    placed(104, 22, 0.14, sparkle('#ff9fe0')),
  ].join(''),
};

/**
 * Order makes the depth here: the hills of cloud cover the lower sky, the shadow lies on the
 * hills, and the mascot stands over both. The word begins half its width left of 188, about the
 * middle of 375, so it stays centred if its letters change.
 */
const splash: Drawing = {
  width: 375,
  height: 812,
  shapes: [
    painted(fade(['#ffd3f2', ['#f0d6ff', 0.45], '#fff4fb'], [0.2, 0, 0.5, 1]), (fill) =>
      box(0, 0, 375, 812, fill),
    ),
    light(70, 120, 200, '#ff9be2', 0.6),
    light(330, 260, 220, '#c39bff', 0.6),
    light(188, 430, 170, '#ffffff', 0.9),
    placed(66, 210, 0.9, cloud('#ffffff', 0.7)),
    placed(322, 150, 0.7, cloud('#ffffff', 0.6)),
    placed(84, 380, 0.26, star(), -14),
    placed(300, 352, 0.3, heart(), 14),
    placed(312, 474, 0.14, sparkle('#ffffff')),
    placed(60, 480, 0.18, sparkle('#ffffff')),
    clouds(560),
    oval(188, 578, 150, 18, '#dcb9f6', 0.45),
    placed(188, 470, 1.02, momo({ eyes: 'happy', mouth: 'laugh', arms: [150, 150] })),
    placed(188 - widthOf('Morvane') / 2, 640, 1, word('Morvane', '#b06df2')),
  ].join(''),
};

/**
 * The last stop is white with an opacity of 0, so the panel dissolves into whatever is behind it
 * instead of ending in an edge.
 */
const board: Drawing = {
  width: 300,
  height: 160,
  shapes: [
    painted(fade(['#ffe0f5', ['#f8eaff', 0.5], ['#ffffff', 1, 0]]), (fill) => box(0, 0, 300, 160, fill)),
    light(250, 20, 110, '#d3b3ff', 0.6),
    light(30, 10, 100, '#ffb6e6', 0.6),
    placed(16, 18, 0.42, word('Morvane', '#b06df2')),
  ].join(''),
};

/**
 * Drawn around the origin, 84 wide and 90 high, so `placed` can turn it about its middle. At the
 * scale of 0.66 used below it is about 55 by 59.
 */
const shield =
  painted(fade(['#dcc0ff', '#9f6bf0']), (fill) =>
    shape(
      'M0-44C12-36 26-32 38-32 42-32 42-28 42-24 42 10 26 34 0 46-26 34-42 10-42-24-42-28-42-32-38-32-26-32-12-36 0-44Z',
      fill,
    ),
  ) + line('M-16 2L-4 14 18-10', '#fff', 8);

const guardian: Drawing = {
  width: 170,
  height: 124,
  shapes: [
    placed(96, 66, 0.56, momo({ eyes: 'happy', arms: [30, 80] })),
    placed(36, 86, 0.66, shield, -8),
    placed(150, 22, 0.14, sparkle('#ff9fe0')),
    placed(20, 32, 0.1, sparkle('#c8a5ff')),
  ].join(''),
};

/**
 * `placed` rounds the scale to two decimals: 96 / 88 becomes 1.09 and 48 / 88 becomes 0.55. The
 * corner goes to `mark` before that scaling, so it is not in pixels of the finished picture.
 */
const logo = (size: number, corner = 24): Drawing => ({
  width: size,
  height: size,
  shapes: placed(0, 0, size / 88, mark(corner)),
});

/**
 * Drawings by the path of the asset they stand for. They are built once, when this module loads,
 * and the ending of a path has no influence on the drawing: webp, png and svg entries alike hold
 * shapes as text.
 */
export const pictures: Record<string, Drawing> = {
  'assets/images/auth/login_background.webp': loginBackground,
  'assets/images/auth/login_mor.webp': name('Mor'),
  'assets/images/auth/login_vane.webp': name('vane'),
  'assets/images/auth/sms_login_ip.webp': hello,
  'assets/images/branding/generated/app_icon.png': logo(192, 0),
  'assets/images/branding/generated/splash_icon.png': logo(96),
  'assets/images/branding/generated/splash_icon_android12.png': logo(96),
  'assets/images/png/logo.png': logo(96),
  'assets/images/svg/logo.svg': logo(48),
  'assets/images/splash/privacy_consent_board_bg.webp': board,
  'assets/images/splash/privacy_consent_ip.webp': guardian,
  'assets/images/splash/splash_bg.png': splash,
};
