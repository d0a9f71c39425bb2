/**
 * Episodes under a thumb: from the lifted finger to the next film's moving picture, beside the time in which the pages
 * slide, and the longest task of the page's own thread meanwhile, as a processor would have it that is four times slower.
 * Then 100 flicks: what is left of players and memory, and in how many frames two films could be heard.
 *
 * The page itself runs at full speed, and its tasks' time is multiplied. Chromium slows a thread by keeping it busy until
 * another thread tells it to go on. On a busy machine that word comes late, and an event that nobody hears "takes" 900 ms.
 */
import { median, openPhone, type Phone } from './open-phone.ts';
import { recordMainThread } from './record-main-thread.ts';

const FLICKS = 20;
/** So many in one direction, then back. */
const IN_A_ROW = 5;
const SLOWER = 4;
const LONG_MS = 50;
const MANY = 100;

/** A short flick of the thumb: 260 px in 110 ms. It waits for no answer. */
async function flick({ cdp }: Phone, way: 1 | -1 = 1): Promise<void> {
  const begun = Date.now();
  const from = way > 0 ? 600 : 250;
  const sent: Promise<unknown>[] = [];
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', at: number) =>
    sent.push(
      cdp.send('Input.dispatchTouchEvent', {
        type,
        touchPoints: type === 'touchEnd' ? [] : [{ x: 180, y: from - (way * 260 * at) / 110 }],
        timestamp: (begun + at) / 1000,
      }),
    );
  send('touchStart', 0);
  for (let at = 16; at <= 110; at += 16) {
    await new Promise((resolve) => setTimeout(resolve, begun + at - Date.now()));
    send('touchMove', at);
  }
  send('touchEnd', 110);
  await Promise.all(sent);
}

/** Until the film that is shown plays, and the one that the next flick goes to has its picture. */
const ready = ({ page }: Phone, way: 1 | -1) =>
  page.waitForFunction(
    (way) => {
      const videos = [...document.querySelectorAll<HTMLVideoElement>('[data-film] video')];
      return [0, way].every((place) =>
        videos.some((video) => {
          const { transform = '' } = video.closest<HTMLElement>('[data-film]')?.parentElement?.style ?? {};
          const isThere = Number(/(-?[\d.]+)%/.exec(transform)?.[1]) === place * 100;
          return isThere && video.readyState > 2 && video.paused === (place !== 0);
        }),
      );
    },
    way,
    { timeout: 60_000 },
  );

/**
 * Set up before the flick, which would else overtake it on a busy machine. `flicked` ends with the first new picture that
 * the next film shows, in ms since the finger let go.
 */
const watchFlick = ({ page }: Phone) =>
  page.evaluate(
    () =>
      Object.assign(globalThis, {
        flicked: new Promise<{ moving: number; arrived: number }>((resolve) => {
          let lifted = 0;
          let moving = 0;
          let arrived = 0;
          const done = () => moving && arrived && resolve({ moving, arrived });
          addEventListener('pointerup', () => (lifted = performance.now()), { once: true, capture: true });
          for (const video of document.querySelectorAll<HTMLVideoElement>('[data-film] video')) {
            if (!video.paused || video.readyState < 2) continue;
            // One that comes into sight shows its old picture once more.
            const picture = new VideoFrame(video);
            const old = picture.timestamp / 1e6;
            picture.close();
            const look = (_: number, { mediaTime }: { mediaTime: number }) => {
              if (lifted && !video.paused && mediaTime > old + 0.001) moving ||= performance.now() - lifted;
              if (moving) done();
              else video.requestVideoFrameCallback(look);
            };
            video.requestVideoFrameCallback(look);
          }
          // A flick that turned nothing, which shows in the figures.
          setTimeout(() => resolve({ moving: moving || 9999, arrived: arrived || 9999 }), 9999);
          const follow = () => {
            const isStill = [...document.querySelectorAll<HTMLElement>('[role="feed"] > div')].every(
              ({ style }) => Number(/(-?[\d.]+)%/.exec(style.transform)?.[1]) % 100 === 0,
            );
            if (lifted && isStill) arrived ||= performance.now() - lifted;
            if (arrived) done();
            else requestAnimationFrame(follow);
          };
          requestAnimationFrame(follow);
        }),
      }) && undefined,
  );

const phone = await openPhone();
const { page, cdp } = phone;
const found = await (
  await fetch(`http://localhost:${phone.service.port + 1}/p/video/search?current=1&size=1`)
).text();
const [, drama] = /"videoId":(\d+)/.exec(found) ?? [];
const [, episode] = /"firstEpisodeId":(\d+)/.exec(found) ?? [];
await page.goto(`/drama/detail/${drama}/play/${episode}`);

const seen: { moving: number; arrived: number; longest: number }[] = [];
for (let flicks = 0; flicks < FLICKS; flicks++) {
  const way = Math.floor(flicks / IN_A_ROW) % 2 === 0 ? 1 : -1;
  await ready(phone, way);
  await page.waitForTimeout(1500);
  await watchFlick(phone);
  const end = await recordMainThread(cdp);
  await flick(phone, way);
  const times = (await page.evaluate('flicked')) as { moving: number; arrived: number };
  // The next neighbour comes.
  await page.waitForTimeout(600);
  seen.push({ ...times, longest: SLOWER * Math.max(...(await end()).map(({ ms }) => ms)) });
}
const middle = (name: keyof (typeof seen)[number]) => {
  const all = seen.map((one) => one[name]);
  return `${median(all).toFixed(0)} ms (${Math.min(...all).toFixed(0)} to ${Math.max(...all).toFixed(0)})`;
};
const inTime = seen.filter(({ moving, arrived }) => moving <= arrived).length;
const long = seen.filter(({ longest }) => longest > LONG_MS).length;
console.log(`lifted finger to the next film’s moving picture: ${middle('moving')}`);
console.log(`                     … to the pages’ standstill: ${middle('arrived')}`);
console.log(`the picture moved before the pages stood in ${inTime} of ${FLICKS} flicks`);
console.log(
  `longest task meanwhile: ${middle('longest')}; over ${LONG_MS} ms in ${long} of ${FLICKS} flicks`,
);

await page.evaluate(() => {
  const seen = { frames: 0, both: 0 };
  Object.assign(globalThis, { seen });
  const look = () => {
    const heard = [...document.querySelectorAll('video')].filter(
      (video) => !video.paused && !video.muted && video.readyState > 2,
    );
    seen.frames++;
    if (heard.length > 1) seen.both++;
    requestAnimationFrame(look);
  };
  look();
});
const left = async () => {
  await cdp.send('HeapProfiler.collectGarbage');
  const { usedSize } = (await cdp.send('Runtime.getHeapUsage')) as { usedSize: number };
  const { nodes } = await cdp.send('Memory.getDOMCounters');
  const players = await page.evaluate(() => document.querySelectorAll('video').length);
  return `${players} players, ${(usedSize / 1e6).toFixed(1)} MB, ${nodes} nodes`;
};
for (let flicks = 1; flicks <= MANY; flicks++) {
  await flick(phone, Math.floor((flicks - 1) / 8) % 2 === 0 ? 1 : -1);
  await page.waitForTimeout(450);
  if (flicks === 20 || flicks === MANY) {
    await page.waitForTimeout(2500);
    console.log(`after ${flicks} flicks: ${await left()}`);
  }
}
const { frames, both } = (await page.evaluate('seen')) as { frames: number; both: number };
console.log(`two films could be heard in ${both} of ${frames} frames`);
await phone.close();
