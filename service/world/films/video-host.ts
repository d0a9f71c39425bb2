import { createHmac, randomBytes } from 'node:crypto';
import { clock } from '@/core/async/clock';
import { hash } from '../../random';
import { worldPart } from '../world';
import { dramas, lessons } from './dramas';
import { type FilmClip, filmClips, partSeconds, partsOfClip } from './films';

const LIFE_OF_A_SIGNATURE = 6 * 3_600_000;
const secret = randomBytes(32);
const clipSeconds = partSeconds * partsOfClip;

/** A clip that is shown so many times in a row. */
interface Film {
  readonly clip: FilmClip;
  readonly rounds: number;
  /** In seconds. */
  readonly duration: number;
}

/** Where dramas and lessons lie. It plays a file only for somebody who has a signature for it. */
export class VideoHost {
  readonly appId = 1_500_000_001;

  constructor(private readonly clips: ReadonlyMap<string, FilmClip>) {}

  /** Its middle part says what it is good for, as players expect. */
  sign(fileId: string): string {
    const parts = [
      { alg: 'HS256', typ: 'JWT' },
      { appId: this.appId, fileId, expireTimeStamp: Math.floor((clock.now() + LIFE_OF_A_SIGNATURE) / 1000) },
    ].map((part) => Buffer.from(JSON.stringify(part)).toString('base64url'));
    return [...parts, this.seal(parts.join('.'))].join('.');
  }

  /** What a film is encrypted with, in parts that nobody can look into without a signature. */
  keyOf(fileId: string): Buffer {
    return createHmac('sha256', secret).update(`key/${fileId}`).digest().subarray(0, 16);
  }

  /** The film behind a file, or null for whoever may not have it. */
  open(fileId: string, signature: string): Film | null {
    const [head, middle = '', seal] = signature.split('.');
    if (seal !== this.seal(`${head}.${middle}`) || !this.clips.has(fileId)) return null;
    const terms = JSON.parse(Buffer.from(middle, 'base64url').toString());
    const isGood = terms.fileId === fileId && terms.expireTimeStamp * 1000 > clock.now();
    return isGood ? this.filmOf(fileId) : null;
  }

  filmOf(fileId: string): Film {
    const rounds = 6 + (Math.floor(hash(fileId) / 256) % 9);
    const clip = this.clips.get(fileId) ?? filmClips[0];
    return { clip, rounds, duration: rounds * clipSeconds };
  }

  private seal(text: string): string {
    return createHmac('sha256', secret).update(text).digest('base64url');
  }
}

export const videoHost = worldPart('videoHost', ({ world }) => {
  const episodes = [...world.get(dramas).values()].flatMap((drama) => drama.episodes);
  const clips = new Map(
    episodes.map(({ fileId }) => [fileId, filmClips[hash(fileId) % filmClips.length] ?? filmClips[0]]),
  );
  // As on their covers.
  for (const { fileId } of world.get(lessons)) clips.set(fileId, 'sea');
  return new VideoHost(clips);
});
