/**
 * Others give 50 gifts a second beside 300 texts, with the processor slowed four times: how smooth the room stays and what
 * it keeps. Then the viewer holds the combo button amid all that: how soon the own gift shows.
 */
import { signIn } from '../e2e/phone.ts';
import { median, openPhone } from './open-phone.ts';
import { recordMainThread } from './record-main-thread.ts';

const MINUTES = Number(process.env.MORVANE_MINUTES ?? 5);
const FLOOD = { texts: 300, gifts: 50, arrivals: 20, metrics: 10, senders: 500 };
const LONG_MS = 50;

const phone = await openPhone();
const { page, cdp, url } = phone;
const api = url.replace(/\d+$/, (port) => String(Number(port) + 1));
const rooms: { id: string; kind: string }[] = await (await page.request.get(`${api}/dev/rooms`)).json();
const room = rooms.find(({ kind }) => kind === 'Free')?.id;

await signIn(page, 'gift-flood', '13800138001', `/live/room/${room}`);
const openSheet = page.getByRole('button', { name: '送礼物' });
await openSheet.waitFor();
await cdp.send('Emulation.setCPUThrottlingRate', { rate: 4 });
await page.evaluate(watchHits);
await page.request.put(`${api}/dev/rooms/${room}/activity`, { data: FLOOD });
await page.waitForTimeout(5000);
for (let minute = 1; minute <= MINUTES; minute++) await measure(`minute ${minute}`, 60);

await openSheet.tap();
const heart = page.getByRole('button', { name: /^小心心/ });
const cell = await heart.boundingBox();
if (!cell) throw new Error('No gift to give');
await page.mouse.move(cell.x + cell.width / 2, cell.y + cell.height / 2);
await heart.tap();
await page.getByRole('button', { name: '连击' }).waitFor();
await page.mouse.down();
const waits = await measure('the combo button held', 20);
console.log(
  `the own gift shows in frame ${median(waits)} after its hit, at worst ${Math.max(...waits)} (${waits.length} hits)`,
);
await phone.close();

/** Prints how smooth the room was and what it keeps, and answers how long the own hits took. */
async function measure(name: string, seconds: number): Promise<readonly number[]> {
  const stop = await recordMainThread(cdp);
  const before = await noted();
  await page.waitForTimeout(seconds * 1000);
  const after = await noted();
  const tasks = await stop();
  const long = tasks.filter(({ ms, gcMs }) => ms - gcMs > LONG_MS).length;
  await cdp.send('HeapProfiler.collectGarbage');
  const { usedSize } = await cdp.send('Runtime.getHeapUsage');
  console.log(
    `${name}: ${((1000 * (after.frames - before.frames)) / (after.now - before.now)).toFixed(0)} frames a second, ${long} tasks over ${LONG_MS} ms, ${(usedSize / 1e6).toFixed(1)} MB`,
  );
  return after.waits.slice(before.waits.length);
}

interface Noted {
  frames: number;
  /** For each hit, with which frame after it the own bubble counts on. */
  waits: number[];
}

function noted(): Promise<Noted & { now: number }> {
  return page.evaluate(() => ({
    ...(window as unknown as { noted: Noted }).noted,
    now: performance.now(),
  }));
}

function watchHits(): void {
  const noted: Noted = { frames: 0, waits: [] };
  let count: string | null = null;
  /** The frame of a hit that can't be seen yet. */
  let hitAt: number | null = null;
  const isShown = (count: string) =>
    [...document.querySelectorAll('[data-combo-sky] > [aria-hidden] *')].some(
      ({ childElementCount, textContent }) => !childElementCount && textContent === count,
    );
  const button = () => document.querySelector('[aria-label="连击"]');
  const observer = new MutationObserver(() => {
    const now = button()?.ariaDescription ?? null;
    if (now === count || Number(now) < 2) return;
    count = now;
    hitAt = noted.frames;
  });
  observer.observe(document.body, { subtree: true, attributeFilter: ['aria-description'] });
  const frame = () => {
    noted.frames++;
    // After all that this frame writes.
    setTimeout(() => {
      if (hitAt === null || !count || !isShown(count)) return;
      noted.waits.push(noted.frames - hitAt);
      hitAt = null;
    });
    requestAnimationFrame(frame);
  };
  requestAnimationFrame(frame);
  // Held, or it would go with the next garbage.
  Object.assign(window, { noted, observer });
}
