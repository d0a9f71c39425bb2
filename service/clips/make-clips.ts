/**
 * Draws the short clips that the service plays, each a loop without a seam:
 * `npx tsx service/clips/make-clips.ts`. Only whoever changes them runs it; it needs Chromium and ffmpeg.
 */
import { sea, singer } from '../pictures/clip-scenes';
import { chords } from './chords';
import { recordClip, type Scene } from './record-clip';

const seconds = 8;
const framesPerSecond = 20;

const record = (name: string, scene: Scene, sound: string) =>
  recordClip({ name, scene, sound, seconds, framesPerSecond });

await record('singer', singer, chords(seconds, 220, 174.61, 261.63, 196));
await record('sea', sea, chords(seconds, 146.83, 196, 130.81, 174.61));
