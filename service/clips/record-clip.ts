import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { fileURLToPath } from 'node:url';
import { chromium } from '@playwright/test';

export const width = 360;
export const height = 640;

/** A scene at a moment from 0 to 1, drawn for `width` × `height`. */
export type Scene = (moment: number) => string;

export interface Clip {
  readonly name: string;
  readonly scene: Scene;
  readonly seconds: number;
  readonly framesPerSecond: number;
  /** What ffmpeg makes the sound of. */
  readonly sound: string;
  /** Twice as wide: the picture over black, and beside it how opaque it is, from black to white. */
  readonly isTransparent?: boolean;
  /** How many times more pixels each way. */
  readonly scale?: number;
  /** Of the coding: lower is finer and larger. */
  readonly coarseness?: number;
}

const SIDE_BY_SIDE =
  '[0:v]format=rgba,split[one][other];[one]premultiply=inplace=1,format=rgb24[picture];[other]alphaextract,format=rgb24[opacity];[picture][opacity]hstack,scale=out_color_matrix=bt709:out_range=tv';

/** Writes a clip beside this file. It needs Chromium and ffmpeg. */
export async function recordClip({
  name,
  scene,
  seconds,
  framesPerSecond,
  sound,
  isTransparent = false,
  scale = 1,
  coarseness = 27,
}: Clip): Promise<void> {
  const browser = await chromium.launch({
    executablePath: process.env.MORVANE_CHROMIUM ?? '/usr/bin/chromium',
    args: ['--no-sandbox'],
  });
  const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor: scale });
  await page.setContent('<style>body { margin: 0 }</style>');
  const target = fileURLToPath(new URL(`./${name}.mp4`, import.meta.url));
  const pictures = ['-f', 'image2pipe', '-framerate', String(framesPerSecond), '-i', '-'];
  const joining = isTransparent ? ['-filter_complex', SIDE_BY_SIDE, '-colorspace', 'bt709'] : [];
  const coding = `-c:v libx264 -preset veryslow -crf ${coarseness} -pix_fmt yuv420p -c:a aac -b:a 48k -movflags +faststart`;
  const encoder = spawn(
    'ffmpeg',
    ['-y', '-v', 'error', ...pictures, '-f', 'lavfi', '-i', sound, ...joining, ...coding.split(' '), target],
    { stdio: ['pipe', 'inherit', 'inherit'] },
  );
  const frames = seconds * framesPerSecond;
  for (let frame = 0; frame < frames; frame++) {
    await page.locator('body').evaluate(
      (body, picture) => {
        body.innerHTML = picture;
      },
      scene(frame / frames),
    );
    encoder.stdin.write(await page.screenshot({ omitBackground: isTransparent }));
  }
  encoder.stdin.end();
  await once(encoder, 'exit');
  await browser.close();
}
