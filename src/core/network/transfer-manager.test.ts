/*
 * Downloads a known file of 3000 bytes through a real client and manager, while the transport and
 * the device's files are kept in memory. Each test decides how the server answers, then compares
 * the task's end, the requests made, the progress told and the bytes stored. The files live
 * through one test, so a second download there finds what the first has left.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { testClock } from '../async/test-clock';
import type { DeviceFiles } from '../storage/device-files';
import { ApiHttpClient } from './api-http-client';
import { TransferManager } from './transfer-manager';
import type { TransferTask } from './transfer-task';

/**
 * The pattern repeats every 251 bytes, which fits into neither 500 nor 1000, so a piece stored in
 * the wrong place shows up in the comparison.
 */
const WHOLE = Uint8Array.from({ length: 3000 }, (_, at) => at % 251);
const PATH = 'app_updates/morvane_7.apk';

class MemoryFiles implements DeviceFiles {
  readonly content = new Map<string, Uint8Array>();

  async size(path: string) {
    // Null stands for no file, as opposed to an empty one with size 0.
    return this.content.get(path)?.length ?? null;
  }
  async write(path: string, start: number, bytes: Uint8Array) {
    const before = this.content.get(path) ?? new Uint8Array();
    // A write may append or go back, but must not leave a gap after what is there.
    expect(start).toBeLessThanOrEqual(before.length);
    // Whatever lay behind the start is dropped, not only overwritten: writing 500 bytes at 0 to a
    // file of 4000 leaves 500.
    this.content.set(path, Uint8Array.from([...before.subarray(0, start), ...bytes]));
  }
  async delete(path: string) {
    this.content.delete(path);
  }
}

const clock = testClock();
let files: MemoryFiles;
beforeEach(() => {
  files = new MemoryFiles();
});

interface Outcome {
  readonly task: TransferTask;
  readonly requests: readonly Request[];
  readonly progress: readonly number[];
}

async function download(answer: (request: Request) => Response): Promise<Outcome> {
  const requests: Request[] = [];
  const client = new ApiHttpClient('https://api.test', {
    transport: async (request) => {
      requests.push(request);
      return answer(request);
    },
  });
  const task = new TransferManager(client, files).downloadFile('https://cdn.test/app.apk', PATH);
  const progress: number[] = [];
  task.listen((now) => progress.push(now.progress));
  // Ends for a failed download too, so the tests read the failure from the task and need not catch
  // anything.
  await task.ended;
  return { task, requests, progress };
}

/**
 * "bytes=1000-" gives 1000; a request without a range gives 0.
 */
const startOf = (request: Request) => Number(/\d+/.exec(request.headers.get('range') ?? '0')?.[0]);
/**
 * The length announced is that of the rest, as a server does for a range: from 1000 it is 2000,
 * not 3000.
 */
const bytes = (from: number, status: number, to = WHOLE.length) =>
  new Response(WHOLE.slice(from, to), { status, headers: { 'content-length': `${WHOLE.length - from}` } });
const withRanges = (request: Request) =>
  startOf(request) > 0 ? bytes(startOf(request), 206) : bytes(0, 200);

/** Comes in two pieces, and then the line is cut or falls silent. */
function interrupted(status: number, how: 'cut' | 'silent'): Response {
  const pieces = [WHOLE.slice(0, 500), WHOLE.slice(500, 1000)];
  const body = new ReadableStream<Uint8Array>({
    pull(stream) {
      // One piece for each pull, because an error throws away what is still queued in a stream.
      // The cut comes only in a later pull, when the reader has taken both pieces.
      const piece = pieces.shift();
      if (piece) return stream.enqueue(piece);
      if (how === 'cut') stream.error(new TypeError('network error'));
      else return new Promise(() => {});
    },
  });
  return new Response(body, { status, headers: { 'content-length': '3000' } });
}

describe('A download', () => {
  it('without a file asks for all of it, and nothing else', async () => {
    const { task, requests, progress } = await download(withRanges);
    expect([task.status, task.progress, task.error]).toEqual(['completed', 1, null]);
    expect(files.content.get(PATH)).toEqual(WHOLE);
    expect(Object.fromEntries(requests[0]?.headers ?? [])).toEqual({});
    expect(progress.at(-1)).toBe(1);
  });

  it('that was cut goes on from what had come, and counts that', async () => {
    const first = await download(() => interrupted(200, 'cut'));
    expect([first.task.status, first.task.error]).toEqual(['failed', 'No internet connection']);
    // The pieces count against the announced 3000, though only 1000 bytes ever come.
    expect(first.progress.slice(0, 2)).toEqual([500 / 3000, 1000 / 3000]);
    const second = await download(withRanges);
    expect(second.requests.map((request) => request.headers.get('range'))).toEqual(['bytes=1000-']);
    // The 1000 bytes from the first attempt count from the start, so no progress may be told at or
    // below a third.
    expect(Math.min(...second.progress)).toBeGreaterThan(1 / 3);
    expect(files.content.get(PATH)).toEqual(WHOLE);
  });

  it('gives up on a server that falls silent', async () => {
    // Not awaited yet, since it can't end before the clock has moved by the 15 seconds of silence
    // allowed.
    const outcome = download(() => interrupted(200, 'silent'));
    await clock.pass(15_000);
    expect((await outcome).task.error).toBe('Connection timeout');
    expect(files.content.get(PATH)).toHaveLength(1000);
  });

  it.each([
    ['ignores the wish for the rest', () => bytes(0, 200), 1],
    ['refuses it with 416', (request: Request) => (startOf(request) ? bytes(0, 416) : bytes(0, 200)), 2],
    ['refuses it with 403', (request: Request) => (startOf(request) ? bytes(0, 403) : bytes(0, 200)), 2],
  ])('begins afresh where the server %s', async (_, answer, requests) => {
    // Longer than the real file and with other content, so leftovers would show. The rest is asked
    // for first: a 200 brings the whole file and is used at once, while 416 and 403 cost a second
    // request without a range.
    files.content.set(PATH, new Uint8Array(4000).fill(9));
    const outcome = await download(answer);
    expect(outcome.task.status).toBe('completed');
    expect(outcome.requests).toHaveLength(requests);
    expect(files.content.get(PATH)).toEqual(WHOLE);
  });

  // The reason comes from the message in the body, trimmed, or else from the status with its text,
  // or from the bare status.
  it.each<[string, Response, string]>([
    [
      'an object storage',
      new Response('<Error><message>\n NoSuchKey </message></Error>', { status: 404 }),
      'NoSuchKey',
    ],
    [
      'a server',
      new Response('', { status: 500, statusText: 'Internal Server Error' }),
      '下载失败（500 Internal Server Error）',
    ],
    ['a server without words', new Response(null, { status: 502 }), '下载失败（502）'],
  ])('that %s refuses says why and leaves no file', async (_, answer, error) => {
    const { task } = await download(() => answer);
    expect([task.status, task.error]).toEqual(['failed', error]);
    expect(files.content.size).toBe(0);
  });

  it('without a length tells no progress', async () => {
    // A Response made from bytes has no content-length header by itself, so there is nothing to
    // measure against, and only the final 1 is told.
    const { progress } = await download(() => new Response(WHOLE));
    expect(progress).toEqual([1]);
  });
});

it('A download that is cancelled ends as that, and one that runs is joined', async () => {
  const client = new ApiHttpClient('https://api.test', { transport: async () => interrupted(200, 'silent') });
  const manager = new TransferManager(client, files);
  const task = manager.downloadFile('https://cdn.test/app.apk', PATH);
  expect(manager.downloadFile('https://cdn.test/app.apk', PATH)).toBe(task);
  // Lets the first download take its two pieces before it is cancelled.
  await clock.pass(0);
  task.cancel();
  // The cancelled task is no longer joined, although it had the same address and path.
  const next = manager.downloadFile('https://cdn.test/app.apk', PATH);
  expect([task.status, next.status]).toEqual(['cancelled', 'pending']);
  await clock.pass(15_000);
  next.cancel();
  // The server answers 200 even to a wish for the rest, so the second download writes from 0 again
  // and the file has 1000 bytes, not 2000.
  expect(files.content.get(PATH)).toHaveLength(1000);
});
