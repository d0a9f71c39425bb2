/**
 * Lets the browser's history follow the page stack: one entry for each page, so that the browser's back button works
 * and the address tells where one is. The stack is the truth. History can only be moved step by step and answers
 * late, so one loop compares the two, does one step, waits for it and compares again.
 *
 * A press on back always counts as one, however far the browser went; whatever the stack makes of it, the loop then
 * puts the browser where the stack is. While another app is in front the press is that app's, and the stack doesn't
 * hear of it. A press that is refused is undone by going forward again, never by a new entry: the browser skips
 * entries that were made without a tap.
 */
import { nextFrame } from '../core/async/after-frame';
import { clock } from '../core/async/clock';
import { type Deferred, deferred } from '../core/async/deferred';
import type { PageStack } from './page-stack';

/** What stands in each entry's state. Never what was passed beside a location: that may be a secret. */
interface Mark {
  readonly morvane: number;
}

/** The browser answers a step within a few milliseconds; if it doesn't, the loop looks for itself. */
const STEP_MS = 500;

export interface Addresses {
  /** The address that stands for a location. */
  readonly of: (location: string) => string;
}

export function mirrorHistory(
  stack: PageStack,
  addresses: Addresses,
  isInForeground: () => boolean,
): () => void {
  // In a frame the history is shared with the page around it: only the address may follow there.
  const isAlone = window.parent === window;
  /** The page that each entry stands for, as far as this run made them. */
  let keys: string[] = [];
  let at = markOf(history.state) ?? 0;
  let step: Deferred<void> | null = null;
  let isRunning = false;
  let isOver = false;

  const write = (
    how: 'pushState' | 'replaceState',
    index: number,
    page: { key: string; location: string },
  ) => {
    const mark: Mark = { morvane: index };
    history[how](mark, '', addresses.of(page.location));
    keys = [...keys.slice(0, index), page.key, ...(how === 'replaceState' ? keys.slice(index + 1) : [])];
    at = index;
  };

  const travel = async (by: number) => {
    step = deferred<void>();
    const cancel = clock.after(STEP_MS, () => step?.resolve());
    history.go(by);
    await step.promise;
    cancel();
    step = null;
    at = markOf(history.state) ?? 0;
  };

  const follow = async () => {
    if (isRunning) return;
    isRunning = true;
    try {
      await catchUp();
    } finally {
      isRunning = false;
    }
  };

  const catchUp = async () => {
    let written = '';
    for (let steps = 0; steps < 100 && !isOver; steps++) {
      const { pages } = stack;
      const target = isAlone ? pages.length - 1 : 0;
      const here = isAlone ? pages[at] : pages.at(-1);
      if (at > target || !here) {
        await travel(target - at);
        continue;
      }
      const wanted = `${here.key} ${here.location}`;
      if (wanted !== written && (keys[at] !== here.key || addresses.of(here.location) !== address())) {
        written = wanted;
        write('replaceState', at, here);
        continue;
      }
      const next = pages[at + 1];
      if (at === target || !next) break;
      if (keys[at + 1] === next.key) await travel(1);
      else write('pushState', at + 1, next);
    }
  };

  const onPopState = (event: PopStateEvent) => {
    if (step) {
      // Nobody has pressed anything, though another app in front would take it for that.
      event.stopImmediatePropagation();
      return step.resolve();
    }
    const before = at;
    at = markOf(event.state) ?? 0;
    if (at < before && isInForeground()) void stack.back();
    void follow();
  };

  window.addEventListener('popstate', onPopState);
  // A frame later: the browser takes its time over an address, and a page is on its way in.
  const stop = stack.subscribe(() => void nextFrame().then(follow));
  void follow();
  return () => {
    isOver = true;
    stop();
    window.removeEventListener('popstate', onPopState);
  };
}

function markOf(state: unknown): number | null {
  const index = (state as Partial<Mark> | null)?.morvane;
  return typeof index === 'number' && Number.isInteger(index) && index >= 0 ? index : null;
}

function address(): string {
  return location.pathname + location.search;
}
