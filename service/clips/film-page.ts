import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { chromium, type Page } from '@playwright/test';

export interface Film {
  readonly file: string;
  readonly width: number;
  readonly height: number;
  readonly seconds: number;
  readonly framesPerSecond: number;
  /** Changes what the page shows, which is empty at first, to a frame. */
  readonly show: (page: Page, frame: number) => Promise<void>;
  /** What ffmpeg makes the sound of. */
  readonly sound?: string;
  /** Twice as wide: the picture over black, and beside it how opaque it is, from black to white. */
  readonly isTransparent?: boolean;
  /** How many times more pixels each way. */
  readonly scale?: number;
  /** Of the coding: lower is finer and larger. */
  readonly coarseness?: number;
}

const SIDE_BY_SIDE =
  '[0:v]format=rgba,split[one][other];[one]premultiply=inplace=1,format=rgb24[picture];[other]alphaextract,format=rgb24[opacity];[picture][opacity]hstack,scale=out_color_matrix=bt709:out_range=tv';

/** Writes an MP4 of what a page shows, taken frame by frame. It needs Chromium and ffmpeg. */
export async function filmPage({
  file,
  width,
  height,
  seconds,
  framesPerSecond,
  show,
  sound,
  isTransparent = false,
  scale = 1,
  coarseness = 27,
}: Film): Promise<void> {
  const browser = await chromium.launch({
    executablePath: process.env.MORVANE_CHROMIUM ?? '/usr/bin/chromium',
    args: ['--no-sandbox'],
  });
  const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor: scale });
  await page.setContent('<style>body { margin: 0 }</style>');
  const pictures = ['-f', 'image2pipe', '-framerate', String(framesPerSecond), '-i', '-'];
  const sounds = sound ? ['-f', 'lavfi', '-i', sound] : [];
  const joining = isTransparent ? ['-filter_complex', SIDE_BY_SIDE, '-colorspace', 'bt709'] : [];
  const coding = `-c:v libx264 -preset veryslow -crf ${coarseness} -pix_fmt yuv420p -c:a aac -b:a 48k -movflags +faststart`;
  const encoder = spawn(
    'ffmpeg',
    ['-y', '-v', 'error', ...pictures, ...sounds, ...joining, ...coding.split(' '), file],
    { stdio: ['pipe', 'inherit', 'inherit'] },
  );
  const end = once(encoder, 'exit');
  for (let frame = 0; frame < Math.round(seconds * framesPerSecond); frame++) {
    await show(page, frame);
    encoder.stdin.write(await page.screenshot({ omitBackground: isTransparent }));
  }
  encoder.stdin.end();
  await browser.close();
  const [code] = await end;
  if (code !== 0) throw new Error(`ffmpeg ended with ${code}`);
}
