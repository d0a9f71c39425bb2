/*
 * Holds ten fixed sets of six colours and lets chance pick one, so that a drawing can take its
 * colours by role.
 */
import type { Random } from '../random';

/** Colours that go together, from the lightest to the darkest, and one that stands out among them. */
export interface Palette {
  pale: string;
  soft: string;
  main: string;
  strong: string;
  deep: string;
  accent: string;
}

/**
 * A row is read by position, in the order of the interface, and the cast would hide a missing
 * colour. Adding or moving rows changes which palette an existing seed gets.
 */
const palettes: readonly Palette[] = [
  ['#fff0f8', '#ffc7e6', '#ff8fd0', '#ee5cb2', '#75285f', '#ffd36e'],
  ['#f5eeff', '#dcc6ff', '#bb8dff', '#8f5be8', '#42267a', '#ffb3dc'],
  ['#ffe9db', '#ffbdb3', '#f7829f', '#c64f92', '#592362', '#ffe08a'],
  ['#d8d2ff', '#9a8ff0', '#6456c6', '#433698', '#201a55', '#ff9be0'],
  ['#fff4e2', '#ffdfb8', '#ffb985', '#f28c6d', '#7a3a4b', '#c793ff'],
  ['#ebfbf7', '#c2efe3', '#8bdacb', '#4fb4af', '#205a69', '#ff9ccb'],
  ['#ebf4ff', '#c1dcff', '#92baff', '#618bea', '#2a3f85', '#ffa6d6'],
  ['#ffe6ed', '#ffb3c7', '#ff7499', '#db3d74', '#6a1641', '#ffdaa2'],
  ['#f4f1f9', '#dad1eb', '#b4a4d4', '#8774b4', '#3d3161', '#ffb592'],
  ['#fffbe6', '#fff0b0', '#ffd873', '#efab50', '#6e4424', '#c98fff'],
].map(([pale, soft, main, strong, deep, accent]) => ({ pale, soft, main, strong, deep, accent }) as Palette);

export const pickPalette = (random: Random): Palette => random.pick(palettes);
