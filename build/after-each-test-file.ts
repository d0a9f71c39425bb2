import { afterAll, vi } from 'vitest';
import { type Cancel, replaceClock, systemClock } from '@/core/async/clock';
import { setLanguage } from '@/core/l10n/pick';

interface Waiting {
  readonly isSoon: boolean;
  readonly run: () => void;
  cancel: Cancel;
}

/** What waits on the real clock. It would go on in the next file, and set its timers on a clock that counts them. */
const waiting = new Set<Waiting>();
const wait = (isSoon: boolean, run: () => void, set: (run: () => void) => Cancel): Cancel => {
  const one: Waiting = {
    isSoon,
    run() {
      waiting.delete(one);
      run();
    },
    cancel: () => {},
  };
  waiting.add(one);
  one.cancel = set(one.run);
  return () => {
    waiting.delete(one);
    one.cancel();
  };
};
const SOON_MS = 50;
const restoreClock = replaceClock({
  now: systemClock.now,
  after: (ms, run) => wait(ms <= SOON_MS, run, (runOnce) => systemClock.after(ms, runOnce)),
  frame: (run) => wait(true, () => run(performance.now()), systemClock.frame),
});

/** Whoever waits for a frame may hold up others until then, also in the next file: their turn comes now. */
function endWaiting(): void {
  const soon = () => [...waiting].filter(({ isSoon }) => isSoon);
  // What sets itself anew for ever is cancelled with the rest.
  for (let turn = 0; turn < 100 && soon().length > 0; turn++)
    for (const one of soon()) {
      one.cancel();
      try {
        one.run();
      } catch {
        // Its page is gone.
      }
    }
  for (const { cancel } of waiting) cancel();
}

const countServers = () => process.getActiveResourcesInfo().filter((one) => one === 'TCPServerWrap').length;
const serversBefore = countServers();

/** The next file has the same worker and the same window: what this one has asked for, said, drawn or pressed ends with it. */
afterAll(async () => {
  await vi.dynamicImportSettled();
  endWaiting();
  restoreClock();
  vi.unstubAllGlobals();
  setLanguage('en');
  globalThis.document?.body.replaceChildren();
  globalThis.window?.dispatchEvent(new Event('pointercancel'));
  const left = () => {
    if (countServers() > serversBefore) throw new Error('This file has left a server open');
  };
  await vi.waitFor(left, 60_000);
});
