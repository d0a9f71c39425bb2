/**
 * Makes what the dramas and lessons show: the clips in three sizes, each in parts of 4 seconds. `npx tsx
 * service/clips/make-films.ts`, after their scenes have changed; it needs Chromium and ffmpeg.
 */
import { execFileSync } from 'node:child_process';
import { mkdirSync, rmSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { sea, singer } from '../pictures/clip-scenes';
import { partSeconds, renditions } from '../world/films/films';
import { chords } from './chords';
import { recordClip, type Scene } from './record-clip';

/**
 * Each scene is filmed once, finely, into a single MP4, and ffmpeg codes that again for every
 * rendition and cuts it into numbered parts. The MP4 is only a step between and is deleted once
 * the parts exist.
 */
const folder = fileURLToPath(new URL('./films/', import.meta.url));
const seconds = 8;

async function make(name: string, scene: Scene, sound: string): Promise<void> {
  // Old parts go first, or a shorter film would leave some of them behind.
  rmSync(`${folder}${name}`, { recursive: true, force: true });
  mkdirSync(`${folder}${name}`, { recursive: true });
  await recordClip({
    name: `films/${name}`,
    scene,
    sound,
    seconds,
    framesPerSecond: 20,
    scale: 2,
    coarseness: 16,
  });
  for (const { height, bitrate } of renditions) {
    // Segments can begin only at key frames, so one is forced at each multiple of partSeconds. The
    // width follows the height and is kept even. No option may contain a space, because the text
    // is split at spaces.
    const coding = `-vf scale=-2:${height} -c:v libx264 -preset veryslow -profile:v main -b:v ${bitrate}k -maxrate ${bitrate}k -bufsize ${2 * bitrate}k -force_key_frames expr:gte(t,n_forced*${partSeconds}) -c:a aac -b:a 48k`;
    const cutting = `-f segment -segment_time ${partSeconds} -segment_format mpegts`;
    execFileSync('ffmpeg', [
      ...['-y', '-v', 'error', '-i', `${folder}${name}.mp4`],
      ...`${coding} ${cutting}`.split(' '),
      `${folder}${name}/${height}-%d.part`,
    ]);
  }
  rmSync(`${folder}${name}.mp4`);
}

await make('singer', singer, chords(seconds, 220, 174.61, 261.63, 196));
await make('sea', sea, chords(seconds, 146.83, 196, 130.81, 174.61));
