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
    categories: 'disabled-by-default-devtools.timeline,devtools.timeline,v8',
    transferMode: 'ReportEvents',
  });
  return async () => {
    const complete = new Promise((resolve) => cdp.once('Tracing.tracingComplete', resolve));
    await cdp.send('Tracing.end');
    await complete;
    cdp.off('Tracing.dataCollected', collect);
    return tasks
      .filter((task) => mains.has(threadOf(task)))
      .map((task) => {
        const isInside = (one: Traced) =>
          threadOf(one) === threadOf(task) && one.ts >= task.ts && one.ts < task.ts + (task.dur ?? 0);
        const long = (task.tdur ?? 0) > 20_000;
        const gc = long ? collections.filter(isInside).reduce((sum, { tdur = 0 }) => sum + tdur, 0) : 0;
        return { ms: (task.tdur ?? 0) / 1000, gcMs: gc / 1000 };
      });
  };
}
