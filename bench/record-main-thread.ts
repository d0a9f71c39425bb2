import type { CDPSession } from '@playwright/test';

export interface MainThreadTask {
  /** Of the thread's own time: the machine may be busy with other things. */
  readonly ms: number;
  /** What collecting garbage took of it. */
  readonly gcMs: number;
}

interface Traced {
  readonly name: string;
  readonly pid: number;
  readonly tid: number;
  readonly ts: number;
  readonly dur?: number;
  readonly tdur?: number;
  readonly args?: { readonly name?: string };
}

/** Records the tasks of the page's main thread. The answered function ends the record. */
export async function recordMainThread(cdp: CDPSession): Promise<() => Promise<readonly MainThreadTask[]>> {
  const tasks: Traced[] = [];
  const collections: Traced[] = [];
  const mains = new Set<string>();
  const threadOf = ({ pid, tid }: Traced) => `${pid}/${tid}`;
  const collect = ({ value }: { value: unknown[] }) => {
    for (const event of value as Traced[]) {
      if (event.name === 'RunTask') tasks.push(event);
      else if (event.name === 'MinorGC' || event.name === 'MajorGC') collections.push(event);
      else if (event.name === 'thread_name' && event.args?.name === 'CrRendererMain')
        mains.add(threadOf(event));
    }
  };
  cdp.on('Tracing.dataCollected', collect);
  await cdp.send('Tracing.start', {
    // More of them, and the record itself would cost frames.
    categories: 'disabled-by-default-devtools.timeline,devtools.timeline',
    transferMode: 'ReportEvents',
  });
  return async () => {
    const complete = new Promise((resolve) => cdp.once('Tracing.tracingComplete', resolve));
    await cdp.send('Tracing.end');
    await complete;
    cdp.off('Tracing.dataCollected', collect);
    const longest = outermost(collections);
    return tasks
      .filter((task) => mains.has(threadOf(task)))
      .map((task) => {
        const isInside = (one: Traced) =>
          threadOf(one) === threadOf(task) && one.ts >= task.ts && one.ts < endOf(task);
        const gc = (task.tdur ?? 0) > LONG_US ? longest.filter(isInside) : [];
        return { ms: (task.tdur ?? 0) / 1000, gcMs: gc.reduce((sum, { tdur = 0 }) => sum + tdur, 0) / 1000 };
      });
  };
}

/** Shorter tasks aren't asked what they are made of. */
const LONG_US = 20_000;

const endOf = ({ ts, dur = 0 }: Traced) => ts + dur;

/** A collection is told in parts, each inside another one. */
function outermost(events: readonly Traced[]): readonly Traced[] {
  const ends = new Map<number, number>();
  return events
    .toSorted((a, b) => a.ts - b.ts || (b.dur ?? 0) - (a.dur ?? 0))
    .filter((event) => {
      const isInside = event.ts < (ends.get(event.tid) ?? 0);
      if (!isInside) ends.set(event.tid, endOf(event));
      return !isInside;
    });
}
