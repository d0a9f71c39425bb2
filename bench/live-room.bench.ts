/**
 * A busy live room for 5 minutes, with the processor slowed four times: 300 texts, 30 gifts, 20 arrivals and 10 counts a
 * second over a playing picture, while somebody types. A plain list that takes each message as it comes is the yardstick
 * for the machine.
 */
import { signIn } from '../e2e/phone.ts';
import { median, openPhone } from './open-phone.ts';
import { recordMainThread } from './record-main-thread.ts';

const MINUTES = Number(process.env.MORVANE_MINUTES ?? 5);
const FLOOD = { texts: 300, gifts: 30, arrivals: 20, metrics: 10, senders: 500 };
const LONG_MS = 50;

const phone = await openPhone({ slowed: 4 });
const { page, cdp, url } = phone;
/**
 * The service's interface is expected one port above the app's: 4000 becomes 4001. The address
 * must end in its port for this to match.
 */
const api = url.replace(/\d+$/, (port) => String(Number(port) + 1));

interface Room {
  readonly id: string;
  readonly kind: string;
}
const rooms: Room[] = await (await page.request.get(`${api}/dev/rooms`)).json();
const room = rooms.find(({ kind }) => kind === 'Free') as Room;
const flood = (activity: object) =>
  page.request.put(`${api}/dev/rooms/${room.id}/activity`, { data: activity });

await signIn(page, 'live-room', '13800138000', `/live/room/${room.id}`);
await page.getByRole('log').waitFor();
// The function is sent to the page as text, so it can use nothing from outside its own body. It
// looks for the field only once, so the room has to be there first.
await page.evaluate(watchPage);
await flood(FLOOD);
await page.waitForTimeout(5000);

for (let minute = 1; minute <= MINUTES; minute++) {
  const seen = await measure(60);
  if (minute === 1 || minute === MINUTES) tell(`minute ${minute}`, seen, await heap());
}
await flood({});
await page.evaluate(plainList, FLOOD.texts);
tell('a plain list', await measure(4), await heap());
await phone.close();

/** What the page notes about itself: when it drew a frame, and how long a letter took to be drawn. */
function watchPage(): void {
  const noted = { frames: 0, letters: [] as number[] };
  // A message posted in a frame's callback is handled in a task of its own, after that frame has
  // been rendered. Notes waiting in `drawn` therefore take the time after the drawing, not before
  // it.
  const channel = new MessageChannel();
  const drawn: (() => void)[] = [];
  channel.port1.onmessage = () => {
    for (const tell of drawn.splice(0)) tell();
  };
  const frame = () => {
    noted.frames++;
    channel.port2.postMessage(null);
    requestAnimationFrame(frame);
  };
  requestAnimationFrame(frame);
  const field = document.querySelector<HTMLInputElement>('[data-room-layers] :is(input, textarea)');
  const input = field ?? document.body.appendChild(document.createElement('input'));
  input.focus();
  // The way of a letter: key down, input, the next frame's callback, then the channel's message.
  // `timeStamp` and `performance.now()` share one clock, so their difference is the whole delay.
  input.addEventListener('keydown', ({ timeStamp }) => {
    const note = () => noted.letters.push(performance.now() - timeStamp);
    input.addEventListener('input', () => requestAnimationFrame(() => drawn.push(note)), { once: true });
  });
  Object.assign(window, { noted });
}

/** What a room would be without limits. */
function plainList(texts: number): void {
  const list = document.body.appendChild(document.createElement('div'));
  list.style.cssText = 'position:fixed;inset:50% 0 0;overflow:auto;color:#fff;z-index:9';
  let due = 0;
  setInterval(() => {
    // Carries the fraction over to the next tick. 300 texts a second make five a tick; 100 would
    // make 1.67, so one is added first and two the next time.
    for (due += texts / 60; due >= 1; due--) {
      list.appendChild(document.createElement('p')).textContent = '支持支持，天天都来看你的直播 🎉';
      // Reading the height after each text forces a layout each time, part of what a list without
      // limits costs.
      list.scrollTop = list.scrollHeight;
    }
  }, 1000 / 60);
}

async function measure(seconds: number) {
  const stop = await recordMainThread(cdp);
  const before = await noted();
  const start = performance.now();
  for (let typed = 0; performance.now() - start < seconds * 1000; typed++) {
    await page.keyboard.press('abcdefghij'[typed % 10] as string);
    await page.waitForTimeout(400);
    // After 30 letters everything is selected, so the next letter replaces the text and the field
    // stays short.
    if (typed % 30 === 29) await page.keyboard.press('ControlOrMeta+A');
  }
  const after = await noted();
  // Taken from the page's clock, since typing can run past the wanted seconds.
  const took = (after.now - before.now) / 1000;
  return {
    fps: (after.frames - before.frames) / took,
    letters: after.letters.slice(before.letters.length),
    tasks: await stop(),
    seconds: took,
  };
}

interface Noted {
  frames: number;
  letters: number[];
}

function noted(): Promise<Noted & { now: number }> {
  // The answer is a copy, so the earlier `letters` doesn't grow with the page's list, and its
  // length marks where the new ones begin.
  return page.evaluate(() => ({
    ...(window as unknown as { noted: Noted }).noted,
    now: performance.now(),
  }));
}

async function heap(): Promise<number> {
  await cdp.send('HeapProfiler.collectGarbage');
  return (await cdp.send('Runtime.getHeapUsage')).usedSize / 1e6;
}

function tell(
  what: string,
  { fps, letters, tasks, seconds }: Awaited<ReturnType<typeof measure>>,
  mb: number,
) {
  const long = tasks.filter(({ ms }) => ms > LONG_MS);
  // A task of 70 ms with 30 ms of garbage collection is long, but doesn't count here, as 40 ms
  // remain.
  const ownFault = long.filter(({ ms, gcMs }) => ms - gcMs > LONG_MS);
  // Milliseconds per second, divided by 10, are percent: 30,000 ms in 60 seconds give 50.
  const busy = tasks.reduce((sum, { ms }) => sum + ms, 0) / seconds / 10;
  console.log(
    `${what.padEnd(12)} ${fps.toFixed(0)} frames a second, ${long.length} tasks over ${LONG_MS} ms (${ownFault.length} without garbage collection, longest ${Math.max(...tasks.map(({ ms }) => ms)).toFixed(0)}), thread busy ${busy.toFixed(0)} %, a letter after ${median(letters).toFixed(0)} ms, ${mb.toFixed(1)} MB`,
  );
}
