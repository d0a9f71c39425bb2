/**
 * Makes what the seeded rooms show: the anchor of each cover, moving, with some music. `npx tsx
 * service/clips/make-room-clips.ts`, after the covers have changed; it needs Chromium.
 */
import { mkdir, rm, writeFile } from 'node:fs/promises';
import { chromium, type Page } from '@playwright/test';
import { type FrameHead, KEY, PICTURE, SOUND, startFrame } from '@/host/browser/media/stream-frame';
import { clipFileOf, writeClipFile } from '../media/clip-file';
import { movedRoomCover, type RoomTheme } from '../pictures/room-cover';
import { hash } from '../random';
import { rooms } from '../world/live/rooms';
import { World } from '../world/world';
import type { encodeClip } from './encode-clip';

/**
 * With the rate below, 6 × 12 = 72 scenes to a clip. The clip file is given the same length in
 * milliseconds.
 */
const seconds = 6;
const framesPerSecond = 12;
/** So many are made at a time. */
const PAGES = 4;

/** Back where it began at the end, so that the clip has no seam. */
function scenesOf(theme: RoomTheme, anchor: string): string[] {
  // `times` has to be a whole number: only then does the sine come back to its start as the moment
  // reaches 1.
  const wave = (moment: number, times: number) => Math.sin(moment * times * 2 * Math.PI);
  return Array.from({ length: seconds * framesPerSecond }, (_, at) => {
    // Runs from 0 to 71/72 and never reaches 1, which would show the first scene twice in a row
    // when the clip repeats.
    const moment = at / (seconds * framesPerSecond);
    const lean = 2.4 * wave(moment, 2) + 0.8 * wave(moment, 3);
    // The drop swings between 0 and 6, so it never goes above its resting place.
    return movedRoomCover(theme, anchor, { lean, drop: 3 + 3 * wave(moment, 4) });
  });
}

const browser = await chromium.launch({
  executablePath: process.env.MORVANE_CHROMIUM ?? '/usr/bin/chromium',
  args: ['--no-sandbox'],
});
const encoder = await encoderScript();
await rm(new URL('./rooms/', import.meta.url), { recursive: true, force: true });
/**
 * One list for all the pages, which take from it until it is empty. It has to be filled before
 * they start.
 */
const covers = [...new World(0).get(rooms).values()].map(({ cover }) => cover);
await Promise.all(Array.from({ length: PAGES }, makeClips));
await browser.close();

/** Until none is left. */
async function makeClips(): Promise<void> {
  const page = await (await browser.newContext()).newPage();
  // Only a page of a safe origin may encode.
  await page.route('**', (route) => route.fulfill({ contentType: 'text/html', body: '' }));
  // The name leads nowhere, so the route above must be in place first: it answers with an empty
  // page.
  await page.goto('https://clips.invalid/');
  await page.addScriptTag({ type: 'module', content: encoder });
  // `pop` takes a cover off before anything is awaited, so no two pages make the same one.
  for (let cover = covers.pop(); cover; cover = covers.pop()) await makeClip(page, cover);
}

async function makeClip(page: Page, cover: string): Promise<void> {
  // The last two parts count: `…/theme/name.webp` gives the theme and, without its ending, the
  // anchor's name.
  const [theme, anchor = ''] = cover.split('/').slice(-2) as [RoomTheme, string];
  const scenes = scenesOf(theme, anchor.replace('.webp', ''));
  const chunks = await page.evaluate(
    (clip) => (globalThis as unknown as { encodeClip: typeof encodeClip }).encodeClip(clip),
    { scenes, framesPerSecond, tune: hash(cover) },
  );
  const frames = chunks.map(({ isPicture, isKey, time, data }) => {
    const kind: FrameHead['kind'] = isPicture ? PICTURE : SOUND;
    const bytes = Buffer.from(data, 'base64');
    const frame = startFrame({ kind, flags: isKey ? KEY : 0, time, sentAt: 0 }, bytes.length);
    // The frame is made long enough for its head and the bytes, so what is left before them is the
    // head's length.
    frame.set(bytes, frame.length - bytes.length);
    return frame;
  });
  const file = clipFileOf(cover);
  await mkdir(new URL('.', file), { recursive: true });
  await writeFile(file, writeClipFile(seconds * 1000, frames));
}

async function encoderScript(): Promise<string> {
  const { transformWithOxc } = await import('vite');
  const { readFile } = await import('node:fs/promises');
  const source = await readFile(new URL('./encode-clip.ts', import.meta.url), 'utf8');
  const { code } = await transformWithOxc(source, 'encode-clip.ts');
  // What a module exports can't be reached from `page.evaluate`, so the function is hung on
  // `globalThis` instead.
  return `${code.replace('export async function', 'async function')}\nglobalThis.encodeClip = encodeClip;`;
}
