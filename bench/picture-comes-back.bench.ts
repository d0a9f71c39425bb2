/**
 * How soon a viewer sees a fresh picture again, without touching anything: after a cut of 3 seconds, after the publisher has
 * started anew, and after 20 seconds in a hidden tab. The viewer's phone stands in a frame of another page, as in the workbench.
 */
import { setTimeout as wait } from 'node:timers/promises';
import { chromium, type Frame, type Page } from '@playwright/test';
import { openPhone } from './open-phone.ts';

const CUT_MS = 3000;
/** The last picture isn't fresh any more, and the viewer's player doesn't start anew yet, as it does after 4 s. */
const AWAY_MS = 1000;
const HIDDEN_MS = 20_000;

const phone = await openPhone();
const api = phone.url.replace(/\d+$/, (port) => String(Number(port) + 1));
const address = (device: string) => `${phone.url}/workshop/live-media/bench?device=${device}`;
const tap = (page: Page | Frame, name: string) => page.getByText(name, { exact: true }).tap();
const say = (what: string, ms: number) => console.log(`${what}: a fresh picture after ${ms.toFixed(0)} ms`);

const publisher = phone.page;
await publisher.goto(address('a'));
await tap(publisher, '开播');
await publisher.getByText(/^connected/).waitFor();

const around = await publisher.context().newPage();
await around.goto(`${api}/workbench/`);
await around.evaluate((src) => {
  const frame = Object.assign(document.createElement('iframe'), { src });
  frame.style.cssText = 'position: fixed; inset: 0; transform: none';
  document.body.replaceChildren(frame);
}, address('b'));
const viewer = (await (await around.locator('iframe').elementHandle())?.contentFrame()) as Frame;
await tap(viewer, '观看');
say('in a frame', await viewer.evaluate(untilFresh));

const cut = (isCut: boolean | null) =>
  around.request.put(`${api}/dev/devices/b/switches/media.is-cut`, { data: JSON.stringify(isCut) });
await cut(true);
await wait(CUT_MS);
await cut(null);
say(`cut for ${CUT_MS / 1000} s`, await viewer.evaluate(untilFresh));

await publisher.reload();
await wait(AWAY_MS);
// Not `tap`: on a page that lies behind another it takes seconds.
await publisher.getByText('开播', { exact: true }).dispatchEvent('click');
say('the publisher began anew', await viewer.evaluate(untilFresh));

const hiding = await openHidingTab(address('c'));
await hiding.run(
  `localStorage.setItem('morvane.c.preferences.privacy_consent_accepted', true), location.reload()`,
);
await wait(1000);
await hiding.run(`new Promise((resolve) => {
  const look = () => {
    const named = (names) => [...document.querySelectorAll('button, [role=button]')].find((one) => names.test(one.textContent));
    named(/^跳过/)?.click();
    const watch = named(/^观看$/);
    watch ? resolve(watch.click()) : setTimeout(look, 100);
  };
  look();
})`);
await hiding.run(`(${untilFresh})()`);
await hiding.hide();
await wait(HIDDEN_MS);
await hiding.show();
say(`hidden for ${HIDDEN_MS / 1000} s`, await hiding.run(`(${untilFresh})()`));
await hiding.close();
await phone.close();

/** Milliseconds until the picture on the screen is no older than a quarter of a second. */
async function untilFresh(): Promise<number> {
  const start = performance.now();
  for (;;) {
    const video = document.querySelector<HTMLVideoElement>('[data-native-view] video:last-child');
    if (video && video.readyState >= 2) {
      const seen = new VideoFrame(video);
      const age = Date.now() - seen.timestamp / 1000;
      seen.close();
      if (age < 250) return performance.now() - start;
    }
    await new Promise((resolve) => setTimeout(resolve, 5));
  }
}

/** A tab that Playwright knows nothing of: its own are never hidden. */
async function openHidingTab(url: string) {
  const browser = await chromium.launch({
    executablePath: process.env.MORVANE_CHROMIUM ?? '/usr/bin/chromium',
  });
  const cdp = await browser.newBrowserCDPSession();
  const { browserContextId } = await cdp.send('Target.createBrowserContext');
  const open = async (address: string) =>
    (await cdp.send('Target.createTarget', { url: address, browserContextId })).targetId;
  const show = (targetId: string) => cdp.send('Target.activateTarget', { targetId });

  const targetId = await open(url);
  const other = await open('about:blank');
  await show(targetId);
  const { sessionId } = await cdp.send('Target.attachToTarget', { targetId });
  const answers = new Map<number, (value: number) => void>();
  cdp.on('Target.receivedMessageFromTarget', ({ message }) => {
    const { id, result } = JSON.parse(message);
    answers.get(id)?.(result?.result?.value);
  });
  return {
    run: (expression: string) =>
      new Promise<number>((resolve) => {
        const id = answers.size + 1;
        answers.set(id, resolve);
        const params = { expression, awaitPromise: true, returnByValue: true, userGesture: true };
        const message = JSON.stringify({ id, method: 'Runtime.evaluate', params });
        void cdp.send('Target.sendMessageToTarget', { sessionId, message });
      }),
    hide: () => show(other),
    show: () => show(targetId),
    close: () => browser.close(),
  };
}
