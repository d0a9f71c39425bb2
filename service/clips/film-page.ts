import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { chromium, type Page } from '@playwright/test';

export interface Shooting {
  readonly width: number;
  readonly height: number;
  /** How many times more pixels each way. */
  readonly scale: number;
  readonly seconds: number;
  readonly framesPerSecond: number;
  readonly isTransparent: boolean;
  /** What a page that is still empty shows at a frame. */
  readonly show: (page: Page, frame: number) => Promise<void>;
  /** What ffmpeg makes of the pictures, its first source. */
  readonly making: readonly string[];
}

/** Takes a picture of a page for every frame, and has ffmpeg make a film of them. It needs Chromium and ffmpeg. */
export async function filmPage({
  width,
  height,
  scale,
  seconds,
  framesPerSecond,
  isTransparent,
  show,
  making,
}: Shooting): Promise<void> {
  const browser = await chromium.launch({
    executablePath: process.env.MORVANE_CHROMIUM ?? '/usr/bin/chromium',
    args: ['--no-sandbox'],
  });
  const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor: scale });
  await page.setContent('<style>body { margin: 0 }</style>');
  const pictures = ['-f', 'image2pipe', '-framerate', String(framesPerSecond), '-i', '-'];
  const encoder = spawn('ffmpeg', ['-y', '-v', 'error', ...pictures, ...making], {
    stdio: ['pipe', 'inherit', 'inherit'],
  });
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
