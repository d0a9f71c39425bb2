/**
 * From the tap on a live room's card to its moving picture, against the same stream opened bare, and whether the cover is there
 * in the page's first frame.
 */
import type { Locator } from '@playwright/test';
import { signIn } from '../e2e/phone.ts';
import { median, openPhone } from './open-phone.ts';

const ROUNDS = 20;
const phone = await openPhone();
const { page, url } = phone;
const device = 'room-entry';

await signIn(page, device, '13800138001', '/workshop/domain-views');
const rooms = page.locator('[data-location^="/workshop/domain-views"]');
const card = rooms.getByText('TOP 1', { exact: true }).first();
await card.tap();
await page.waitForURL(/live\/room/);
const roomId = new URL(page.url()).pathname.split('/').at(-1);
const service = url.replace(/\d+$/, (port) => String(Number(port) + 1));
// The page that shows a stream alone is given the room's.
await page.route('**/dev/streams/*', async (route) => {
  const snapshot = await page.request.get(`${service}/p/live/runtime/v2/rooms/${roomId}/snapshot`);
  const pull = (await snapshot.json()).data.playbackUrl;
  await route.fulfill({ json: { push: '', pull }, headers: { 'Access-Control-Allow-Origin': '*' } });
});

const alone: number[] = [];
for (let round = 0; round < ROUNDS; round++) {
  await page.goto(`/workshop/live-media/room?device=${device}`);
  alone.push((await timeFrom(page.getByText('观看', { exact: true }))).picture);
}

// The first entry of a run also fetches the room's code.
await page.goto(`/workshop/domain-views?device=${device}`);
const { picture: first } = await timeFrom(card);
const entries: { picture: number; isCovered: boolean }[] = [];
for (let round = 0; round < ROUNDS; round++) {
  await page.goBack();
  entries.push(await timeFrom(card));
}
const [bare, room] = [median(alone), median(entries.map(({ picture }) => picture))];
console.log(`the stream alone     ${bare.toFixed(0)} ms`);
console.log(`a room from its card ${room.toFixed(0)} ms, ${(room - bare).toFixed(0)} ms later`);
console.log(`the first of the run ${first.toFixed(0)} ms`);
const covered = entries.filter(({ isCovered }) => isCovered).length;
console.log(`its cover in the first frame: ${covered} of ${ROUNDS}`);
await phone.close();

/** What is seen after a tap: milliseconds until the picture moves. */
async function timeFrom(target: Locator): Promise<{ picture: number; isCovered: boolean }> {
  await target.waitFor();
  // What the page still loads has nothing to do with the tap.
  await page.waitForTimeout(1500);
  const seen = page.evaluate(watchForPicture);
  await target.tap();
  return seen;
}

function watchForPicture(): Promise<{ picture: number; isCovered: boolean }> {
  return new Promise((resolve) => {
    const standIns = '[class*="_backdrop_"], [class*="_cover_"]';
    const findPage = () => document.querySelector('[data-location*="/live"]');
    const tap = ({ timeStamp }: Event) => {
      let isCovered: boolean | null = null;
      const look = () => {
        const shown = findPage();
        const cover = shown?.querySelector('img');
        if (shown) isCovered ??= cover?.complete === true && cover.naturalWidth > 0;
        const video = [...document.querySelectorAll('video')].at(-1);
        const moves = (video?.getVideoPlaybackQuality().totalVideoFrames ?? 0) > 1;
        const isSeen = moves && !document.querySelector('[class*="_surface_"]')?.querySelector(standIns);
        if (shown && isSeen && !shown.querySelector(standIns))
          resolve({ picture: performance.now() - timeStamp, isCovered: isCovered ?? false });
        else requestAnimationFrame(look);
      };
      requestAnimationFrame(look);
    };
    document.addEventListener('click', tap, { capture: true, once: true });
  });
}
