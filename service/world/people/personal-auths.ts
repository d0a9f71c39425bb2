import { worldPart } from '../world';
import { AnchorAuths } from './anchor-auths';

/** Who has shown their papers, without wanting to be live. Nobody has at first. */
export const personalAuths = worldPart('personalAuths', () => new AnchorAuths(new Map()));
