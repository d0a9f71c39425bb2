/** White signs for tiles, about 26 wide around their own middle. */
import { box, circle, line, many, shape } from './svg';

/**
 * `cash` looks for exactly this text to recolour its strokes, so a sign that wrote white in
 * another way would escape that replacement.
 */
const WHITE = '#fff';
const pen = (path: string, width = 3) => line(path, WHITE, width);

/**
 * The body reaches from -12 to 9 and the tail down to 14. `inner` follows the white shape and so
 * lies on top of it; it needs a colour of its own to be seen.
 */
export const bubble = (inner: string) =>
  shape('M-8-12H8Q14-12 14-6V3Q14 9 8 9H1L-6 14V9H-8Q-14 9-14 3V-6Q-14-12-8-12Z', WHITE) + inner;
/**
 * Dots at -6.5, 0 and 6.5. Their height of -1.5 is the middle of the bubble's body, (-12 + 9) / 2,
 * and not of the whole sign with its tail.
 */
export const dots = (colour: string) => many(3, (at) => circle(at * 6.5 - 6.5, -1.5, 1.9, colour));
export const heartSign = shape('M0 12C-8 6-14 1-14-5-14-13-4-14 0-7 4-14 14-13 14-5 14 1 8 6 0 12Z', WHITE);
/**
 * Head and shoulders sit left of the middle to leave room for the plus, whose strokes cross at 12,
 * -5.
 */
export const person =
  circle(-2, -6, 6, WHITE) + shape('M-13 12C-13 3-8 1-2 1S9 3 9 12Z', WHITE) + pen('M12-9V-1M8-5H16');
export const shield = (inner: string) =>
  shape('M0-14C4-11 8-10 12-10V-1C12 6 6 11 0 14-6 11-12 6-12-1V-10C-8-10-4-11 0-14Z', WHITE) + inner;
export const headset =
  pen('M-11 2C-13-15 13-15 11 2') +
  box(-14, 0, 7, 10, WHITE, 3) +
  box(7, 0, 7, 10, WHITE, 3) +
  pen('M10 10Q9 14 2 14', 2.4);
export const truck =
  shape('M-14-9H3V7H-14ZM5-4H10L14 2V7H5Z', WHITE) + circle(-8, 8, 4, WHITE) + circle(8, 8, 4, WHITE);
export const bell =
  shape('M0-13C7-13 9-8 9-3 9 3 11 5 12 7H-12C-11 5-9 3-9-3-9-8-7-13 0-13Z', WHITE) +
  pen('M-3 11Q0 14 3 11', 3);
export const speaker =
  shape('M-12-5H-6L7-12V12L-6 5H-12Q-14 5-14 3V-3Q-14-5-12-5Z', WHITE) + pen('M11-4Q13 0 11 4');
export const wallet = shape('M-13-8H10Q13-8 13-5V8Q13 11 10 11H-10Q-13 11-13 8Z', WHITE);
/** A till's slip: torn off below. */
export const receipt = shape(
  'M-8-14H8Q11-14 11-11V14L7 11 3.500 14 0 11-3.500 14-7 11-11 14V-11Q-11-14-8-14Z',
  WHITE,
);
/**
 * The crown ends at 7 and the bar begins at 9; the gap keeps two white shapes apart. A corner of
 * 1.8, half the bar's height, makes its ends round.
 */
export const crownSign =
  shape(
    'M-13-6C-13.500-8.500-10.500-9.500-9-7.500L-5-2-1.500-10C-1-11.500 1-11.500 1.500-10L5-2 9-7.500C10.500-9.500 13.500-8.500 13-6L10.500 7H-10.500Z',
    WHITE,
  ) + box(-10.5, 9, 21, 3.6, WHITE, 1.8);
export const party =
  shape('M-4-5L7 6-10.500 13Q-13.500 14-12.500 11Z', WHITE) +
  pen('M1-9Q5-9 4-13M8 1Q9-4 13-3', 2.6) +
  circle(8.5, -8.5, 2, WHITE) +
  circle(-2, -12.5, 1.6, WHITE) +
  circle(13, 4, 1.6, WHITE);
/** A note that comes out of the slot. */
export const cash = (colour: string) =>
  pen('M-12-11H12', 3.6) +
  shape('M-9-7H9V10Q9 12 7 12H-7Q-9 12-9 10Z', WHITE) +
  pen('M-4.500-4L0 1.500 4.500-4M0 1.500V8.500M-4 2H4M-4 5.500H4', 2).replaceAll(WHITE, colour);
/**
 * The sun and the hills are painted over the white frame, so with the tile's own colour they look
 * cut out of it.
 */
export const pictureSign = (colour: string) =>
  box(-13, -11, 26, 22, WHITE, 5) +
  circle(5.5, -4.5, 2.6, colour) +
  shape('M-10 7L-4-1 1 4 4 1.500 10 7Z', colour);
/**
 * The bubble behind is paler, at 0.75, because two equally white shapes would run into one where
 * they overlap.
 */
export const chats =
  shape('M-9-13H3Q8-13 8-8V-3Q8 2 3 2H-5L-10 6V2Q-14 1-14-3V-8Q-14-13-9-13Z', WHITE, 0.75) +
  shape('M-1-4H8Q14-4 14 1V5Q14 9 10 10V14L5 10H-1Q-6 10-6 5V1Q-6-4-1-4Z', WHITE);
