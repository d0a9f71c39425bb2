import { afterAll, vi } from 'vitest';
import { type Cancel, replaceClock, systemClock } from '@/core/async/clock';
import { setLanguage } from '@/core/l10n/pick';

/** Whatever waits on the real clock. It would go on in the next file, and set its timers on a clock that counts them. */
const begun: Cancel[] = [];
const endingWithFile = (cancel: Cancel) => {
  begun.push(cancel);
  return cancel;
};
const restoreClock = replaceClock({
  now: systemClock.now,
  after: (ms, run) => endingWithFile(systemClock.after(ms, run)),
  frame: (run) => endingWithFile(systemClock.frame(run)),
});

const countServers = () => process.getActiveResourcesInfo().filter((one) => one === 'TCPServerWrap').length;
const serversBefore = countServers();

/** The next file has the same worker and the same window: what this one has asked for, said, drawn or pressed ends with it. */
afterAll(async () => {
  await vi.dynamicImportSettled();
  for (const cancel of begun) cancel();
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
