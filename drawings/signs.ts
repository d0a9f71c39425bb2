/** White signs for tiles, about 26 wide around their own middle. */
import { box, circle, line, many, shape } from '../service/pictures/svg';

const WHITE = '#fff';
const pen = (path: string, width = 3) => line(path, WHITE, width);

export const bubble = (inner: string) =>
  shape('M-8-12H8Q14-12 14-6V3Q14 9 8 9H1L-6 14V9H-8Q-14 9-14 3V-6Q-14-12-8-12Z', WHITE) + inner;
export const dots = (colour: string) => many(3, (at) => circle(at * 6.5 - 6.5, -1.5, 1.9, colour));
export const heartSign = shape('M0 12C-8 6-14 1-14-5-14-13-4-14 0-7 4-14 14-13 14-5 14 1 8 6 0 12Z', WHITE);
export const person =
  circle(-2, -6, 6, WHITE) + shape('M-13 12C-13 3-8 1-2 1S9 3 9 12Z', WHITE) + pen('M12-9V-1M8-5H16');
export const shield = (inner: string) =>
  shape('M0-14C4-11 8-10 12-10V-1C12 6 6 11 0 14-6 11-12 6-12-1V-10C-8-10-4-11 0-14Z', WHITE) + inner;
export const flag = pen('M-9-13V14', 3.2) + shape('M-9-12C-3-15 3-7 12-11V3C3 7-3-1-9 2Z', WHITE);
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
export const gearless = (inner: string) => circle(0, 0, 12, WHITE) + inner;
export const note = shape('M-9-13H4L11-6V10Q11 13 8 13H-9Q-12 13-12 10V-10Q-12-13-9-13Z', WHITE);
export const gem = shape('M-8-10H8L14-2 0 13-14-2Z', WHITE);
