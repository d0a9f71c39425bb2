import { shape } from '../../../drawings/svg';
import type { Random } from '../../random';

export const width = 480;

/** Draws what somebody saw, on a ground as high as told. Three or so for each theme, and chance takes one. */
export type Moment = (random: Random, height: number) => string;

/** How large things stand in a picture of this height. */
export const sizeIn = (height: number) => 0.36 + height / 820;

/** The sun through a window of two panes, on a wall or a table. */
export const windowLight = (x: number, y: number, opacity = 0.3) =>
  shape(`M${x} ${y}l70-24v120l-70 24ZM${x + 84} ${y - 29}l70-24v120l-70 24Z`, '#fff', opacity);
