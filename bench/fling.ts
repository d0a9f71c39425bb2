import type { CDPSession, Locator, Page } from '@playwright/test';

/** As phones have it: with fewer pixels the browser scrolls a list in the page's own thread. */
export const PHONE_SCREEN = { width: 390, height: 844, deviceScaleFactor: 2, mobile: true };

/** A finger's way and how long it takes: a strong flick, which carries a list some three screens on. */
const WAY_PX = 350;
const WAY_MS = 120;
const TOUCH_MS = 15;
/** The list still runs when the finger comes again. */
const PAUSE_MS = 900;
/** Rarely: each look costs the page some time. */
const LOOK_MS = 230;
/** More than what lies between two cards. */
const GAP_PX = 12;

interface Phone {
  readonly page: Page;
  readonly cdp: CDPSession;
}

/** Flings a list so many times, and prints what that cost with a processor slowed four times. */
export async function measureFlings(
  phone: Phone,
  list: Locator,
  name: string,
  towards: 'end' | 'start',
  count: number,
): Promise<void> {
  const place = () => list.evaluate((element) => element.scrollTop / element.clientHeight);
  const from = await place();
  const seen = await measureFrames(phone, async () => {
    for (let at = 0; at < count; at++) {
      await fling(phone.cdp, towards);
      await phone.page.waitForTimeout(PAUSE_MS);
    }
  });
  const screens = Math.abs((await place()) - from).toFixed(0);
  console.log(`${name}, ${screens} screens, ${seen.cards}: ${seen.frames}`);
}

/**
 * What the page's thread draws meanwhile, with a processor slowed four times: its frames, and how often a card stands in
 * the middle of the screen, since frames are easily drawn of a list that has nothing to show. A card counts that is still
 * plain, and is told apart from one with its picture and its words.
 */
export async function measureFrames(
  { page, cdp }: Phone,
  act: () => Promise<void>,
): Promise<{ readonly frames: string; readonly cards: string }> {
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await page.waitForTimeout(1000);
  await page.evaluate(
    ([lookMs = 0, gap = 0]) => {
      const seen: Seen = { frames: [], tasks: [], looks: [] };
      Object.assign(globalThis, { seen });
      const tick = (time: number) => {
        // A later measurement has its own.
        if ((globalThis as unknown as { seen: unknown }).seen !== seen) return;
        seen.frames.push(time);
        requestAnimationFrame(tick);
      };
      requestAnimationFrame(tick);
      // The browser tells of those over 50 ms.
      const tasks = new PerformanceObserver((list) =>
        seen.tasks.push(...list.getEntries().map(({ duration }) => duration)),
      );
      tasks.observe({ type: 'longtask' });
      const look = () => {
        if ((globalThis as unknown as { seen: unknown }).seen !== seen) return;
        const at = (y: number) => document.elementFromPoint(innerWidth / 4, innerHeight / 2 + y);
        // Between two cards, the next one counts.
        const places = [at(0), at(gap)].flatMap(
          (it) => it?.closest('[data-place], [role=button], article') ?? [],
        );
        const isWhole = places.some((place) => place.matches('[role=button], article, :has([role=article])'));
        seen.looks.push(isWhole ? 'whole' : places.length > 0 ? 'plain' : 'none');
        setTimeout(look, lookMs);
      };
      look();
    },
    [LOOK_MS, GAP_PX],
  );
  await act();
  const { frames, tasks, looks } = await page.evaluate(() => (globalThis as unknown as { seen: Seen }).seen);
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  const gaps = frames.slice(1).map((time, at) => time - (frames[at] ?? 0));
  const seconds = gaps.reduce((sum, ms) => sum + ms, 0) / 1000;
  const longest = Math.max(0, ...tasks).toFixed(0);
  const part = (...kinds: Seen['looks']) =>
    ((100 * looks.filter((look) => kinds.includes(look)).length) / looks.length).toFixed(0);
  return {
    cards: `a card in the middle ${part('whole', 'plain')} % of the time, ${part('whole')} % with its picture and words`,
    frames: `${(gaps.length / seconds).toFixed(0)} frames a second, the longest gap ${Math.max(...gaps).toFixed(0)} ms, ${tasks.length} tasks over 50 ms${tasks.length > 0 ? ` (the longest ${longest})` : ''}`,
  };
}

interface Seen {
  readonly frames: number[];
  readonly tasks: number[];
  readonly looks: ('whole' | 'plain' | 'none')[];
}

/** The finger waits for nobody: a page that is late mustn't make it slower, nor a machine that is. */
async function fling(cdp: CDPSession, towards: 'end' | 'start'): Promise<void> {
  const [from, way] = towards === 'end' ? [700, -WAY_PX] : [250, WAY_PX];
  const start = Date.now();
  const sent: Promise<unknown>[] = [];
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', ms: number) => {
    const touchPoints = type === 'touchEnd' ? [] : [{ x: 200, y: from + (way * ms) / WAY_MS }];
    sent.push(cdp.send('Input.dispatchTouchEvent', { type, touchPoints, timestamp: (start + ms) / 1000 }));
  };
  send('touchStart', 0);
  for (let ms = TOUCH_MS; ms <= WAY_MS; ms += TOUCH_MS) {
    await new Promise((resolve) => setTimeout(resolve, start + ms - Date.now()));
    send('touchMove', ms);
  }
  send('touchEnd', WAY_MS);
  await Promise.all(sent);
}
