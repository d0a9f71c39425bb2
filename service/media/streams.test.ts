/*
 * Runs Streams behind a real WebSocketServer on a free local port, with clients that push and
 * watch through signed addresses. Each client logs what reaches it in `heard`, while `told`
 * collects the picture and loss notices. Frames and closings arrive some time after they are sent,
 * so most checks poll these logs until they match.
 */
import { once } from 'node:events';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { WebSocket, WebSocketServer } from 'ws';
import {
  CATCH_UP,
  KEY,
  KEY_WANTED,
  lineEnds,
  PICTURE,
  readFrameHead,
  startFrame,
} from '@/host/browser/media/stream-frame';
import { pullAddress, pushAddress } from './stream-addresses';
import { Streams } from './streams';

let server: WebSocketServer;
let streams: Streams;
let told: string[];

beforeEach(async () => {
  streams = new Streams();
  // The listeners hold on to this array, not to `told`: a line of an earlier test that closes late
  // can't write into the next one's log.
  const notes: string[] = [];
  told = notes;
  streams.onPicture((stream, holder) => notes.push(`picture ${stream} ${holder}`));
  streams.onLost((stream, holder) => notes.push(`lost ${stream} ${holder}`));
  server = new WebSocketServer({ port: 0 });
  // `url` is only path and query, which readAddress can't parse without a host in front.
  server.on('connection', (line, { url }) => streams.accept(line, `ws://localhost${url}`));
  await new Promise((resolve) => server.once('listening', resolve));
});
afterEach(() => {
  for (const line of server.clients) line.terminate();
  server.close();
});

interface Line {
  readonly socket: WebSocket;
  /** Pictures as their time and flags, everything else as it is. */
  readonly heard: string[];
}

async function open(address: (api: { api: string; page: string; files: string }) => string): Promise<Line> {
  const { port } = server.address() as { port: number };
  const socket = new WebSocket(address({ api: `http://localhost:${port}`, page: '', files: '' }));
  const heard: string[] = [];
  // Set before waiting for the opening, since kept frames can come right behind it.
  socket.on('message', (data: Buffer, isBinary) => {
    const head = isBinary && readFrameHead(data);
    heard.push(
      head ? `${head.time}${head.flags & KEY ? 'k' : ''}${head.flags & CATCH_UP ? 'c' : ''}` : String(data),
    );
  });
  socket.on('close', (code) => heard.push(`closed ${code}`));
  // A refused line opens too, as accept() closes it only after the handshake.
  await new Promise((resolve) => socket.once('open', resolve));
  return { socket, heard };
}

const push = (stream: string, holder: string) => open((at) => pushAddress(at, stream, holder));
const pull = (stream: string, holder: string) => open((at) => pullAddress(at, stream, holder));

function send({ socket }: Line, ...times: (number | 'key')[]): void {
  let flags = 0;
  for (const time of times) {
    // 'key' sends nothing but marks the next time: 'key', 1, 2 gives 1k and 2.
    if (time === 'key') flags = KEY;
    else socket.send(startFrame({ kind: PICTURE, flags, time, sentAt: 0 }, 1));
    if (time !== 'key') flags = 0;
  }
}

it('gives a late viewer what is needed to go on from the newest picture, and tells the first one', async () => {
  const anchor = await push('1', 'attempt');
  send(anchor, 'key', 1, 2, 'key', 3, 4, 5);
  await expect.poll(() => told).toEqual(['picture 1 attempt']);
  expect(streams.isRunning('1')).toBe(true);
  // The notice proves only that frame 1 has arrived. The pong comes after all five were handled,
  // so the viewer finds 3, 4 and 5 kept, the second key frame having dropped 1 and 2.
  anchor.socket.ping();
  await once(anchor.socket, 'pong');
  const viewer = await pull('1', 'anna');
  await expect.poll(() => viewer.heard).toEqual(['3kc', '4c', '5']);
  send(anchor, 6);
  await expect.poll(() => viewer.heard).toEqual(['3kc', '4c', '5', '6']);
  anchor.socket.terminate();
  await expect.poll(() => told).toEqual(['picture 1 attempt', 'lost 1 attempt']);
  expect(streams.isRunning('1')).toBe(false);
});

it('asks for a key frame when a viewer comes before the first', async () => {
  const anchor = await push('2', 'a');
  const viewer = await pull('2', 'anna');
  await expect.poll(() => anchor.heard).toEqual([KEY_WANTED]);
  // Frame 1 builds on pictures this viewer never got, so nothing goes out before key frame 2.
  send(anchor, 1, 'key', 2);
  await expect.poll(() => viewer.heard).toEqual(['2k']);
});

it('closes who is replaced, may not watch any more or comes with an address that isn’t theirs', async () => {
  const old = await push('3', 'old');
  send(old, 'key', 1);
  await expect.poll(() => told.length).toBe(1);
  const anchor = await push('3', 'new');
  await expect.poll(() => old.heard).toEqual([`closed ${lineEnds.replaced}`]);
  send(anchor, 'key', 2);

  let kept = '';
  const viewer = await open((at) => (kept = pullAddress(at, '3', 'anna')));
  const other = await pull('3', 'ben');
  // Withdrawing raises the count that goes into the seal, so the kept address no longer matches,
  // while one signed afterwards does.
  streams.cut('3', { viewerId: 'anna', reason: 'the preview is over' });
  await expect.poll(() => viewer.heard.at(-1)).toBe(`closed ${lineEnds.withdrawn}`);
  const refused = `closed ${lineEnds.refused}`;
  const again = await open(() => kept);
  await expect.poll(() => again.heard).toEqual([refused]);
  const foreign = await open((at) => pullAddress(at, '3', 'anna').replace('anna', 'ben'));
  await expect.poll(() => foreign.heard).toEqual([refused]);
  const paid = await pull('3', 'anna');
  await expect.poll(() => paid.heard).toEqual(['2k']);
  await expect.poll(() => other.heard).toEqual(['2k']);

  streams.cut('3', { reason: 'the broadcast is over' });
  await expect.poll(() => anchor.heard).toEqual([`closed ${lineEnds.withdrawn}`]);
  // Neither push counts as lost: both had stopped being the publisher before their close events
  // came.
  expect(told).toEqual(['picture 3 old', 'picture 3 new']);
});
