/** The clips of `service/clips/films`, of which the episodes and lessons are made. */
export const filmClips = ['singer', 'sea'] as const;
export type FilmClip = (typeof filmClips)[number];

/** Each clip is cut into two parts of this length. */
export const partSeconds = 4;
export const partsOfClip = 2;

/** The sizes that a film is there in, upright, and what each second of them takes, in kbit/s. */
export const renditions = [
  { width: 360, height: 640, bitrate: 280 },
  { width: 540, height: 960, bitrate: 600 },
  { width: 720, height: 1280, bitrate: 1100 },
] as const;
