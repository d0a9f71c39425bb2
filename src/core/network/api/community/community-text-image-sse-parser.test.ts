/*
 * Feeds event streams to the parser and checks which events come out. `eventsIn` turns pieces of
 * bytes into a stream that closes after the last one and gathers what `parse` yields. The table
 * runs each text through it twice, whole and then cut into single bytes, so that neither the cuts
 * nor the line ends may change the events.
 */
import { expect, it } from 'vitest';
import { CommunityTextImageSseParser } from './community-text-image-sse-parser';

async function eventsIn(...pieces: Uint8Array[]) {
  const bytes = new ReadableStream<Uint8Array>({
    start(stream) {
      for (const piece of pieces) stream.enqueue(piece);
      stream.close();
    },
  });
  const events = [];
  for await (const event of CommunityTextImageSseParser.parse(bytes)) events.push(event);
  return events;
}

const bytesOf = (text: string) => new TextEncoder().encode(text);

it.each<[stream: string, events: object[]]>([
  [
    'id: 7\nevent: snapshot\ndata: {"status":"COMPLETED"}\n\n',
    [{ id: '7', type: 'snapshot', status: 'completed' }],
  ],
  ['event:snapshot\ndata:{"type":"completed","id":"9"}\n\n', [{ id: '9', type: 'completed' }]],
  [': a comment\n\n\n', [{ id: '', type: 'heartbeat' }]],
  ['id: 1\n\ndata: {}\n\n', [{ id: '1', type: 'unknown' }, { id: '' }]],
  ['event: rendering\ndata: not JSON\n\n', [{ type: 'rendering', status: 'processing' }]],
  ['event: rendering\ndata: {"progress":\ndata:\ndata: 120}', [{ progress: 120, hasMore: null }]],
  ['event: rendering\ndata: {"hasMore":null}\r\n\r\nretry: 5\n\n', [{ hasMore: false }]],
])('reads %j', async (stream, events) => {
  expect(await eventsIn(bytesOf(stream))).toMatchObject(events);
  // Also when it comes byte by byte, and when lines end otherwise.
  const bytes = [...bytesOf(stream.replaceAll('\r\n', '\n').replaceAll('\n', '\r\n'))];
  // With one byte a piece, a return and its line feed arrive apart. Were they taken for two line
  // ends, a blank line would appear after each line and split the frames.
  expect(await eventsIn(...bytes.map((byte) => new Uint8Array([byte])))).toMatchObject(events);
});

it('lets go of the stream when nobody listens any more', async () => {
  let cancelled = false;
  const endless = new ReadableStream<Uint8Array>({
    pull: (stream) => stream.enqueue(bytesOf(':\n\n')),
    cancel: () => {
      cancelled = true;
    },
  });
  for await (const event of CommunityTextImageSseParser.parse(endless)) {
    expect(event.type).toBe('heartbeat');
    // Leaving the loop ends the generator, whose `finally` cancels the reader, and so this stream.
    break;
  }
  expect(cancelled).toBe(true);
});
