import { happenings } from '../happenings';
import { worldPart } from '../world';
import { AnchorAuths } from './anchor-auths';

/** Who has shown their papers, without wanting to be live. Nobody has at first. */
export const personalAuths = worldPart(
  'personalAuths',
  ({ world }) => new AnchorAuths(new Map(), world.get(happenings), 'identityDecided'),
);
