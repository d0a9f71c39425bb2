/** The kinds of messages, each with its own colour and sign. */
import type { Drawing } from '../drawing';
import { momo } from '../mascot';
import { cloud, sparkle } from '../objects';
import { fade, glow, painted } from '../paint';
import * as signs from '../signs';
import { box, line, oval, placed, shape } from '../svg';
import { TINTS, tile } from '../tile';

/**
 * Gives the message centre its pictures, listed by asset path. A kind of message is a sign set on
 * a tinted tile, and the same sign may return in another tint for another kind. The wide
 * background and the header with the mascot are composed by hand from gradients and placed
 * objects. All are built once while the module loads.
 */
const background: Drawing = {
  width: 375,
  height: 446,
  shapes: [
    painted(fade(['#f3e2ff', ['#fdf3ff', 0.6], '#ffffff']), (fill) => box(0, 0, 375, 446, fill)),
    painted(
      glow(
        [
          ['#ffb9ea', 0, 0.7],
          ['#ffb9ea', 1, 0],
        ],
        [0.5, 0.5, 0.5],
      ),
      (fill) => oval(40, 40, 360, 300, fill),
    ),
    painted(
      glow(
        [
          ['#b9a5ff', 0, 0.6],
          ['#b9a5ff', 1, 0],
        ],
        [0.5, 0.5, 0.5],
      ),
      (fill) => oval(340, 90, 360, 320, fill),
    ),
    placed(262, 68, 0.6, cloud('#ffffff', 0.7)),
    placed(96, 108, 0.1, sparkle('#ffffff')),
  ].join(''),
};

/**
 * Drawn large round 0,0 and meant to be scaled down. The pink grip reaches to x = -24 + 18 = -6
 * while the cone starts at -10, so it covers the narrow end and hides the join. A single curve
 * beyond the mouth stands for the sound.
 */
const horn =
  painted(fade(['#ffe9ab', '#ffb04d']), (fill) =>
    shape('M-10-12L30-34Q36-36 36-28V28Q36 36 30 34L-10 12Z', fill),
  ) +
  box(-24, -13, 18, 26, '#ff8fd0', 8) +
  line('M46-14Q52 0 46 14', '#ffb04d', 5);

/**
 * The horn is placed after the mascot, so it lies in front wherever the two meet. Its tilt of -24
 * lifts the wide end, which points to the right, away from the mascot.
 */
const header: Drawing = {
  width: 72,
  height: 72,
  shapes:
    placed(26, 46, 0.24, momo({ eyes: 'happy', mouth: 'laugh', arms: [30, 140] })) +
    placed(55, 26, 0.34, horn, -24),
};

/**
 * Signs with details inside a white form are given the dark tone of their own tile, for instance
 * `TINTS.sky[1]` on 'sky', so that the details look cut out. Whoever changes a tile's tint must
 * change that argument too. Bell and speaker each serve more than one kind, told apart by the
 * tint.
 */
export const pictures: Record<string, Drawing> = {
  'assets/images/message/ic_interaction_comment@2x.webp': tile('sky', signs.bubble(signs.dots(TINTS.sky[1]))),
  'assets/images/message/ic_interaction_follow@2x.webp': tile('violet', signs.person),
  'assets/images/message/ic_interaction_like@2x.webp': tile('pink', signs.heartSign),
  'assets/images/message/ic_message_account_security@2x.webp': tile(
    'mint',
    signs.shield(line('M-5 0L-1 4 6-4', TINTS.mint[1], 3)),
  ),
  'assets/images/message/ic_message_activity@2x.webp': tile('peach', signs.party),
  'assets/images/message/ic_message_chat_icon.png': tile('violet', signs.chats),
  'assets/images/message/ic_message_customer_service@2x.png': tile('butter', signs.headset),
  'assets/images/message/ic_message_interaction@2x.webp': tile(
    'pink',
    signs.bubble(
      placed(
        0,
        -1.5,
        0.42,
        shape('M0 12C-8 6-14 1-14-5-14-13-4-14 0-7 4-14 14-13 14-5 14 1 8 6 0 12Z', TINTS.pink[1]),
      ),
    ),
  ),
  'assets/images/message/ic_message_logistics@2x.webp': tile('sky', signs.truck),
  'assets/images/message/ic_message_normal.png': tile('violet', signs.bell),
  'assets/images/message/ic_message_pretty_pumber.png': tile('butter', signs.crownSign),
  'assets/images/message/ic_message_system.png': tile('violet', signs.speaker),
  'assets/images/message/ic_message_system_entry@2x.png': tile('sky', signs.bell),
  'assets/images/message/ic_message_withdraw@2x.webp': tile('mint', signs.cash(TINTS.mint[1])),
  'assets/images/message/message_system_background.webp': background,
  'assets/images/message/message_system_header.webp': header,
  'assets/images/message/system_message.png': tile('pink', signs.speaker),
};
