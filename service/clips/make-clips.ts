/**
 * Draws the short clips that the service plays, each a loop without a seam, and writes them beside this file:
 * `npx tsx service/clips/make-clips.ts`. Only whoever changes them runs it; it needs Chromium and ffmpeg.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { fileURLToPath } from 'node:url';
import { chromium } from '@playwright/test';
import { figure } from '../pictures/figure';
import { backdrop, box, circle, line, many, oval, placed, shape, svg } from '../pictures/svg';
import { Random } from '../world/random';

const width = 360;
const height = 640;
const seconds = 8;
const framesPerSecond = 20;

/** A scene at a moment from 0 to 1; both ends look the same. */
type Scene = (moment: number) => string;

const swing = (moment: number, times = 1, start = 0) => Math.sin((moment * times + start) * 2 * Math.PI);

function singer(moment: number): string {
  const random = new Random('singer');
  const beams = many(5, (at) =>
    placed(
      at * 90,
      0,
      1,
      shape('M-5 0H5L70 700H-70Z', at % 2 ? '#ffb3dc' : '#f5eeff', 0.16),
      14 * swing(moment, 1, at / 5),
    ),
  );
  const sparks = many(26, (at) => {
    const [x, start, size] = [random.int(0, width), random.next(), random.int(3, 15)];
    const y = height * (1 - ((start + moment) % 1));
    return circle(
      x + 12 * swing(moment, 2, start),
      y,
      size,
      at % 2 ? '#ffd36e' : '#ffc7e6',
      0.35 * Math.sin((y / height) * Math.PI),
    );
  });
  const lean = 3 * swing(moment, 4);
  const person = placed(180, 640 - 176 + 4 * swing(moment, 8), 1.5, figure('woman', '9'), lean);
  const microphone = placed(
    96 + lean,
    520,
    1.3,
    box(-7, 10, 14, 130, '#4a4054', 7) +
      box(-22, -44, 44, 62, '#d9d4e2', 22) +
      line('M-20-24H20M-22-10H22M-20 4H20', '#8d849c', 3),
    20 + lean,
  );
  return svg(
    width,
    height,
    backdrop(width, height, '#201a55', '#8f5be8', '#ff8fd0'),
    beams,
    sparks,
    person,
    microphone,
  );
}

function sea(moment: number): string {
  const wave = (y: number, colour: string, times: number, start: number) => {
    const crests = many(9, (at) => `T${(at + 2) * 60} 0`);
    return placed(
      -120 + 120 * ((moment * times + start) % 1),
      y + 4 * swing(moment, 2, start),
      1,
      shape(`M0 0Q30-14 60 0${crests}V400H0Z`, colour),
    );
  };
  const glints = many(9, (at) =>
    line(
      `M${150 - at * 3 + 14 * swing(moment, 2, at / 9)} ${352 + at * 9}h${40 + at * 6}`,
      '#ffe9c9',
      3,
      0.5,
    ),
  );
  const cloud = (x: number, y: number, size: number) =>
    placed(
      ((x + moment * 480) % 480) - 60,
      y,
      size,
      oval(0, 0, 96, 26, '#fff', 0.65) + oval(10, -11, 48, 30, '#fff', 0.65),
    );
  const boat = placed(
    230,
    398 + 4 * swing(moment, 2),
    0.9,
    shape('M-44 0H44L28 24H-28Z', '#592362') +
      shape('M0-8V-84L40-8Z', '#fff') +
      shape('M-6-8V-64L-34-8Z', '#ffe08a'),
    3 * swing(moment, 2, 0.2),
  );
  return svg(
    width,
    height,
    backdrop(width, height, '#9a8ff0', '#ffbdb3', '#ffe9db'),
    circle(180, 318, 62, '#ffe08a'),
    cloud(40, 96, 1),
    cloud(250, 160, 0.8),
    cloud(400, 60, 0.6),
    wave(344, '#f7829f', 1, 0),
    glints,
    boat,
    wave(424, '#c64f92', 2, 0.3),
    wave(500, '#75285f', 1, 0.6),
  );
}

/** Slow chords of three soft tones, so that there is something to hear, too. */
function chords(...roots: number[]): string {
  const bar = seconds / roots.length;
  const tones = roots.flatMap((root, at) =>
    [1, 1.25, 1.5].map((step) => `sin(2*PI*${root * step}*t)*between(t,${at * bar},${(at + 1) * bar})`),
  );
  return `aevalsrc='0.12*sin(PI*mod(t,${bar})/${bar})*(${tones.join('+')})':d=${seconds}:s=44100`;
}

async function record(name: string, scene: Scene, sound: string): Promise<void> {
  const browser = await chromium.launch({
    executablePath: process.env.MORVANE_CHROMIUM ?? '/usr/bin/chromium',
    args: ['--no-sandbox'],
  });
  const page = await browser.newPage({ viewport: { width, height } });
  await page.setContent('<style>body { margin: 0 }</style>');
  const target = fileURLToPath(new URL(`./${name}.mp4`, import.meta.url));
  const pictures = ['-f', 'image2pipe', '-framerate', String(framesPerSecond), '-i', '-'];
  const coding =
    '-c:v libx264 -preset veryslow -crf 27 -pix_fmt yuv420p -c:a aac -b:a 48k -movflags +faststart';
  const encoder = spawn(
    'ffmpeg',
    ['-y', '-v', 'error', ...pictures, '-f', 'lavfi', '-i', sound, ...coding.split(' '), target],
    {
      stdio: ['pipe', 'inherit', 'inherit'],
    },
  );
  const frames = seconds * framesPerSecond;
  for (let frame = 0; frame < frames; frame++) {
    await page.locator('body').evaluate(
      (body, picture) => {
        body.innerHTML = picture;
      },
      scene(frame / frames),
    );
    encoder.stdin.write(await page.screenshot());
  }
  encoder.stdin.end();
  await once(encoder, 'exit');
  await browser.close();
}

await record('singer', singer, chords(220, 174.61, 261.63, 196));
await record('sea', sea, chords(146.83, 196, 130.81, 174.61));
