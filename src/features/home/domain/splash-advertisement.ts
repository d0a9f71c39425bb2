import type { IndexImg } from './index-img';

export type SplashAdMediaType =
  'unknown' | 'staticImage' | 'animatedImage' | 'video' | 'vapEffect' | 'pagEffect';

const typesByEnding: Readonly<Record<string, SplashAdMediaType>> = {
  gif: 'animatedImage',
  apng: 'animatedImage',
  mp4: 'video',
  mov: 'video',
  m4v: 'video',
  vap: 'vapEffect',
  pag: 'pagEffect',
  jpg: 'staticImage',
  jpeg: 'staticImage',
  png: 'staticImage',
  webp: 'staticImage',
  bmp: 'staticImage',
};

/** By the ending of the file's name. What follows the path says nothing of the file. */
export function classifySplashAdMediaType(address: string): SplashAdMediaType {
  const path = address.trim().replace(/[?#].*$/, '');
  const ending = /\.([^./]+)$/.exec(path)?.[1]?.toLowerCase() ?? '';
  return Object.hasOwn(typesByEnding, ending) ? (typesByEnding[ending] as SplashAdMediaType) : 'unknown';
}

export function selectFirstUsableSplashAdvertisement(images: readonly IndexImg[]): IndexImg | null {
  return images.find(({ imgUrl }) => imgUrl.trim()) ?? null;
}

export interface SplashAdvertisement {
  readonly address: string;
  readonly type: SplashAdMediaType;
  /** The splash decides how long it is seen; the others end by themselves. */
  readonly isStill: boolean;
}

export function splashAdvertisementOf({ imgUrl }: IndexImg): SplashAdvertisement {
  const type = classifySplashAdMediaType(imgUrl);
  return { address: imgUrl, type, isStill: type === 'staticImage' || type === 'unknown' };
}
