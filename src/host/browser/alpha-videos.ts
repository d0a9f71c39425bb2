import type { AlphaVideo } from '../alpha-video/alpha-video';

/** The films that play now, by the ids of their players: two channels reach them. */
export const alphaVideos = new Map<number, AlphaVideo>();
