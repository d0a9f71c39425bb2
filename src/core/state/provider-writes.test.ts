/*
 * Runs the queue of provider writes on a test clock and checks order, time per task, failures and
 * what is logged. The queue, the trace and the ring of recent moments live in the module and
 * outlast a test, so the clean-up lets time pass until queue and trace are as they were at first.
 * Log messages are caught in `logged`, without the error objects.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { testClock } from '../async/test-clock';
import { Log } from '../log/log';
import { Container, ProviderBuildModifyError } from './container';
import { provide } from './provider';
import {
  beginProviderWriteTrace,
  canSafelyWriteProviders,
  deferProviderWrite,
  deferProviderWriteFrom,
  describeProviderWriteSafety,
  runProviderWriteWhenSafe,
  scheduleProviderWriteSafe,
} from './provider-writes';

const clock = testClock();
let logged: string[];
beforeEach(() => {
  logged = [];
  vi.spyOn(Log, 'i').mockImplementation((message) => logged.push(message));
  vi.spyOn(Log, 'e').mockImplementation((message) => logged.push(message));
  vi.spyOn(Log, 'dChunks').mockImplementation((prefix, body) => logged.push(prefix + body));
});
afterEach(async () => {
  // A minute is longer than the 15 seconds of a trace and lets queued writes run before the mocks
  // go.
  await clock.pass(60_000);
  expect(describeProviderWriteSafety()).toBe(
    'canSafe=true queueLen=0 queue=[] queueOmitted=0 draining=false currentOp=- trace=off',
  );
  expect(clock.waiting).toBe(0);
  vi.restoreAllMocks();
});

it('runs writes in order after the frame, and leaves the rest to the next one after 4 ms', async () => {
  const ran: string[] = [];
  let time = clock.now();
  // Time moves by 2 ms a write: after `a` 2 of the 4 ms are used and the task goes on, after `b`
  // all 4, so `c` and `d` wait for the next frame.
  vi.spyOn(clock, 'now').mockImplementation(() => time);
  for (const label of ['a', 'b', 'c', 'd']) {
    scheduleProviderWriteSafe(() => {
      ran.push(label);
      time += 2;
    }, label);
  }
  await clock.pass(15);
  expect(ran).toEqual([]);
  await clock.pass(1);
  expect(ran).toEqual(['a', 'b']);
  await clock.pass(16);
  expect(ran).toEqual(['a', 'b', 'c', 'd']);
});

it('runs them on a page that draws no frames', async () => {
  clock.hidden = true;
  const done = vi.fn();
  void deferProviderWrite('value', 7).then(done);
  await clock.pass(50);
  expect(done).toHaveBeenCalledWith(7);
});

it('goes on after a failure, and tells what ran before a write that met a build', async () => {
  const error = new ProviderBuildModifyError('counter', 'page');
  scheduleProviderWriteSafe(() => {
    throw error;
  }, 'meddling');
  const next = vi.fn();
  scheduleProviderWriteSafe(next, 'next');
  await clock.pass(16);
  expect(next).toHaveBeenCalled();
  expect(logged[0]).toBe('[ProviderWriteSafe] 写入失败 operation=meddling');
  // The dump is made while the failed write still counts as running but has left the queue, so
  // `next` alone is waiting.
  expect(logged[1]).toMatch(
    /DUMP reason=queue_action meddling canSafe=true queueLen=1 queue=\[next\] .* currentOp=meddling/,
  );
  expect(logged[2]).toMatch(/ring .*\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3} 入队 op=meddling /s);
  expect(logged[3]).toBe(`[ProviderWriteSafe] error ${error}`);
});

it('hands a failure over in its turn, wherever the work failed', async () => {
  const ends: string[] = [];
  const note = (error: Error) => ends.push(error.message);
  const fail = (message: string) => () => {
    throw new Error(message);
  };
  runProviderWriteWhenSafe(fail('write'), 'write').catch(note);
  // Throws before there is a promise, yet inside the async function, so it is queued at once like
  // the one above; `late` follows after a microtask.
  deferProviderWriteFrom('start', fail('start')).catch(note);
  deferProviderWriteFrom('late', async () => fail('late')()).catch(note);
  await clock.pass(15);
  expect(ends).toEqual([]);
  await clock.pass(1);
  expect(ends).toEqual(['write', 'start', 'late']);
  // The callers get these failures through their promises, so the queue itself sees none to log.
  expect(logged).toEqual([]);
});

it('knows a safe moment', () => {
  const inBuild = provide('inBuild', canSafelyWriteProviders);
  expect([canSafelyWriteProviders(), new Container().read(inBuild)]).toEqual([true, false]);
});

it('names the first 8 of many writes', () => {
  for (let i = 0; i < 10; i++) scheduleProviderWriteSafe(() => {}, `w${i}`);
  expect(describeProviderWriteSafety()).toMatch('queueLen=10 queue=[w0,w1,w2,w3,w4,w5,w6,w7] queueOmitted=2');
});

it('logs its trace until 15 seconds after it was last asked to', async () => {
  beginProviderWriteTrace('live_page_dispose_anchor');
  await clock.pass(10_000);
  beginProviderWriteTrace('anchor_preview_route_pop');
  // The second call cancels the first timer, which would have fired at 15,000 ms, and moves the
  // end to 25,000.
  await clock.pass(14_999);
  expect(describeProviderWriteSafety()).toMatch('trace=anchor_preview_route_pop');
  await clock.pass(1);
  // Still recorded in the ring, but without a trace nothing is logged.
  scheduleProviderWriteSafe(() => {}, 'unseen');
  expect(logged.map((line) => line.replace(/ canSafe.*/, ''))).toEqual([
    '[ProviderWriteSafe] TRACE begin reason=live_page_dispose_anchor',
    '[ProviderWriteSafe] TRACE 续期 reason=anchor_preview_route_pop',
    '[ProviderWriteSafe] TRACE end reason=timeout',
  ]);
});
