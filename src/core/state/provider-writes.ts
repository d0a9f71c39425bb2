/**
 * One place for writes whose moment the writer doesn't choose: a message comes in, an answer arrives, a page goes. They
 * run in the order in which they came, in tasks of their own between the frames, so that no write ever meets a provider
 * that is being built and a burst of them never holds up a frame.
 *
 * A short trace of what ran is kept for the case that somebody writes inside a build all the same. It holds facts, and
 * becomes text only when somebody reads it.
 */
import { afterFrame, nextFrame } from '../async/after-frame';
import { type Cancel, clock } from '../async/clock';
import { deferred } from '../async/deferred';
import { Log } from '../log/log';
import { isBuildingProviders, ProviderBuildModifyError } from './container';

/** A task that has run for so long leaves the rest to the next one. */
const TASK_MS = 4;
const TRACE_MS = 15_000;
const TRACE_LINES = 24;
const LABELS = 8;

interface Write {
  readonly run: () => void;
  readonly label: string;
}

const queue: Write[] = [];
let isDraining = false;
let currentLabel: string | null = null;

interface Moment {
  readonly at: number;
  readonly what: string;
  readonly canSafe: boolean;
  readonly length: number;
  readonly labels: readonly string[];
  readonly draining: boolean;
  readonly running: string | null;
  readonly trace: string;
}

const ring: Moment[] = [];
let trace: { readonly reason: string; readonly cancel: Cancel } | null = null;

/** Runs the write soon. Its failure is logged and stops nobody. */
export function scheduleProviderWriteSafe(run: () => void, label: string): void {
  queue.push({ run, label });
  record('入队 op=', label);
  if (isDraining) return;
  isDraining = true;
  afterFrame(drain);
}

/** Ends as the write ended. */
export function runProviderWriteWhenSafe<T>(write: () => T, label: string): Promise<T> {
  const { promise, resolve, reject } = deferred<T>();
  scheduleProviderWriteSafe(() => {
    try {
      resolve(write());
    } catch (error) {
      reject(error);
    }
  }, label);
  return promise;
}

/** Hands a value over in its turn among the writes. */
export function deferProviderWrite<T>(label: string, value: T): Promise<T> {
  return runProviderWriteWhenSafe(() => value, label);
}

/** Starts the work at once, and hands over what comes of it in its turn among the writes. */
export async function deferProviderWriteFrom<T>(label: string, work: () => Promise<T>): Promise<T> {
  let handOver: () => T;
  try {
    const value = await work();
    handOver = () => value;
  } catch (error) {
    handOver = () => {
      throw error;
    };
  }
  return runProviderWriteWhenSafe(handOver, label);
}

/** Everywhere but inside a build. Whoever hears no puts the write into the queue. */
export function canSafelyWriteProviders(): boolean {
  return !isBuildingProviders();
}

export { nextFrame as awaitSchedulerIdle };

function drain(): void {
  const end = clock.now() + TASK_MS;
  do {
    const write = queue.shift();
    if (write) runNow(write);
  } while (queue.length > 0 && clock.now() < end);
  isDraining = queue.length > 0;
  if (isDraining) afterFrame(drain);
}

function runNow({ run, label }: Write): void {
  currentLabel = label;
  record('drain 执行前 op=', label);
  try {
    run();
  } catch (error) {
    Log.e(`[ProviderWriteSafe] 写入失败 operation=${label}`, error);
    if (isProviderBuildModifyError(error)) dumpProviderWriteDiagnostics(error, `queue_action ${label}`);
  }
  record('drain 执行后 op=', label);
  currentLabel = null;
}

export function isProviderBuildModifyError(error: unknown): boolean {
  return error instanceof ProviderBuildModifyError;
}

/** Also logs what is recorded, for the next 15 seconds. */
export function beginProviderWriteTrace(reason: string): void {
  const verb = trace ? '续期' : 'begin';
  trace?.cancel();
  trace = { reason, cancel: clock.after(TRACE_MS, endProviderWriteTrace) };
  record(`TRACE ${verb} reason=`, reason);
}

export function endProviderWriteTrace(): void {
  if (!trace) return;
  record('TRACE end reason=', 'timeout');
  trace.cancel();
  trace = null;
}

export function describeProviderWriteSafety(): string {
  return describe(now(''));
}

export function dumpProviderWriteDiagnostics(error: unknown, reason: string, stack = ''): void {
  Log.i(`[ProviderWriteSafe] DUMP reason=${reason} ${describeProviderWriteSafety()}`);
  Log.dChunks('[ProviderWriteSafe] ring ', ring.map(lineOf).join('\n'));
  Log.dChunks('[ProviderWriteSafe] error ', String(error));
  Log.dChunks('[ProviderWriteSafe] fullStack ', stack);
}

function record(what: string, subject: string): void {
  const moment = now(what + subject);
  ring.push(moment);
  if (ring.length > TRACE_LINES) ring.shift();
  if (trace) Log.i(`[ProviderWriteSafe] ${what}${subject} ${describe(moment)}`);
}

function now(what: string): Moment {
  const labels: string[] = [];
  for (let at = 0; at < queue.length && at < LABELS; at++) labels.push((queue[at] as Write).label);
  return {
    at: clock.now(),
    what,
    canSafe: canSafelyWriteProviders(),
    length: queue.length,
    labels,
    draining: isDraining,
    running: currentLabel,
    trace: trace ? trace.reason || 'on' : 'off',
  };
}

function lineOf(moment: Moment): string {
  const time = new Date(moment.at);
  const local = new Date(time.getTime() - time.getTimezoneOffset() * 60_000).toISOString().slice(0, -1);
  return `${local} ${moment.what} ${describe(moment)}`;
}

function describe({ canSafe, length, labels, draining, running, trace }: Moment): string {
  return [
    `canSafe=${canSafe}`,
    `queueLen=${length}`,
    `queue=[${labels}]`,
    `queueOmitted=${length - labels.length}`,
    `draining=${draining}`,
    `currentOp=${running ?? '-'}`,
    `trace=${trace}`,
  ].join(' ');
}
