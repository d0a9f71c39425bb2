/**
 * Draws the short clips that the service plays, each a loop without a seam:
 * `npx tsx service/clips/make-clips.ts`. Only whoever changes them runs it; it needs Chromium and ffmpeg.
 */
import { sea, singer } from '../pictures/clip-scenes';
import { recordClip, type Scene } from './record-clip';

const seconds = 8;
const framesPerSecond = 20;

/** Slow chords of three soft tones, so that there is something to hear, too. */
function chords(...roots: number[]): string {
  const bar = seconds / roots.length;
  const tones = roots.flatMap((root, at) =>
    [1, 1.25, 1.5].map((step) => `sin(2*PI*${root * step}*t)*between(t,${at * bar},${(at + 1) * bar})`),
  );
  return `aevalsrc='0.12*sin(PI*mod(t,${bar})/${bar})*(${tones.join('+')})':d=${seconds}:s=44100`;
}

const record = (name: string, scene: Scene, sound: string) =>
  recordClip({ name, scene, sound, seconds, framesPerSecond });

await record('singer', singer, chords(220, 174.61, 261.63, 196));
await record('sea', sea, chords(146.83, 196, 130.81, 174.61));
