/*
 * Lets a signed-in person turn a text into picture cards, and serves the progress of that work. A
 * generation begins a task, whose events are streamed until it ends or is cancelled; meanwhile its
 * finished candidates can be fetched in pages, and one of them confirmed. The endpoints share the
 * task kept in the world, which they look up again by caller and id. The dev endpoints read and
 * change the ways, switches that alter how the stream and the previews behave.
 */
import { clock } from '@/core/async/clock';
import { encodeJson } from '@/core/json/json-codec';
import { BusinessError } from '../../business-error';
import { type Call, type Family, get, post, put } from '../../endpoint';
import { textCardSize } from '../../pictures/text-card';
import {
  type Candidate,
  type Progress,
  type TextImageTask,
  type TextImageWays,
  textImages,
} from '../../world/community/text-images';
import type { Person } from '../../world/people/people';

const PAGE = 3;
const HEARTBEAT = 5_000;

type OfTask = Call<Person, '/:generationId'>;
const taskOf = ({ world, user, path }: OfTask): TextImageTask =>
  world.get(textImages).find(user.id, path.generationId);

/**
 * Nothing fails here, so successes equal what is ready. A batch is still under way only in
 * PARTIAL_READY.
 */
const counts = (ready: number, status: string) => ({
  candidateCount: ready,
  successCount: ready,
  failedCount: 0,
  batchProcessing: status === 'PARTIAL_READY',
});

/**
 * Takes the expiry first and gives back a callback for map, so that the candidates of one answer
 * share the same expiry. Pages count from 1, though their index starts at 0.
 */
const candidateRecord = (expiresAt: number) => (candidate: Candidate, at: number) => ({
  candidateId: candidate.id,
  isDefault: at === 0,
  pageCount: candidate.pages.length,
  truncated: false,
  templateName: candidate.name,
  pages: candidate.pages.map((previewUrl, at) => ({
    pageNo: at + 1,
    previewUrl: `${previewUrl}?until=${expiresAt}`,
    previewExpiresAt: expiresAt,
    ...textCardSize,
  })),
});

/** A new batch is more than anybody has loaded; of the rest only the phone knows how much it has. */
const frame = ({ id, type, ready, ...event }: Progress) => {
  const more = type.endsWith('batch_ready') ? { hasMore: true } : {};
  // One server-sent event; the empty line at its end is what makes the client deliver it.
  return `id: ${id}\nevent: ${type}\ndata: ${encodeJson({ ...event, ...counts(ready, event.status), ...more })}\n\n`;
};

/** What has happened since the given event, and what happens from now on, until the task is over. */
function eventsOf(
  task: TextImageTask,
  lastId: number,
  ways: Readonly<TextImageWays>,
): ReadableStream<Uint8Array> {
  const encoder = new TextEncoder();
  // The last id that was told. A client that comes back with 2 is sent 3 and what follows, without
  // repeats.
  let sent = lastId;
  let cancel = () => {};
  return new ReadableStream({
    start(stream) {
      const tell = () => {
        const news = task.events().filter(({ id }) => id > sent);
        // Without news a line starting with a colon goes out: clients skip it as a comment, but it
        // keeps the connection busy.
        stream.enqueue(encoder.encode(news.map(frame).join('') || ': still here\n\n'));
        sent = news.at(-1)?.id ?? sent;
        const next = task.next();
        // The silent way leaves the stream open after its first words, with no timer to send more
        // and no close.
        if (ways.events === 'silent') return;
        // While more is to come, the next turn is just after the next event or at the heartbeat,
        // whichever is sooner: 1200 gives 1201, 9000 gives 5000. The dying way closes after the
        // first turn instead.
        if (next === null || task.isCancelled || ways.events === 'dying') stream.close();
        else cancel = clock.after(Math.min(next + 1, HEARTBEAT), tell);
      };
      tell();
    },
    // Looked up when called, since each turn puts a new timer into the variable; passing the
    // variable itself would hand over the empty function from above.
    cancel: () => cancel(),
  });
}

function wayOf(ways: TextImageWays, name: string): keyof TextImageWays {
  // Own names only, so that an inherited one such as toString is refused too.
  if (!Object.hasOwn(ways, name)) throw new BusinessError('404', `No way ${name}`, 404);
  return name as keyof TextImageWays;
}

/** Turning a text into picture cards. */
export const communityTextImage: Family = {
  digits: ['generationId', 'candidateId'],
  endpoints: [
    post('/p/community/text-image/generations', 'user', ({ world, user, body }) => {
      const key = body.string('idempotencyKey');
      const task = world.get(textImages).begin(user.id, body.string('text').trim(), key);
      return {
        generationId: task.id,
        status: task.status,
        candidatePageSize: PAGE,
        eventPath: `/p/community/text-image/generations/${task.id}/events`,
      };
    }),
    get('/p/community/text-image/generations/:generationId', 'user', (call) => {
      const task = taskOf(call);
      const last = task.events().at(-1);
      return {
        generationId: task.id,
        status: task.status,
        progress: last?.progress,
        candidatePageSize: PAGE,
        truncatedCount: 0,
        lastEventId: String(last?.id),
        nextCursor: null,
        hasMore: task.ready.length > PAGE,
        ...counts(task.ready.length, task.status),
      };
    }),
    get('/p/community/text-image/generations/:generationId/candidates', 'user', (call) => {
      const task = taskOf(call);
      const { previewSeconds } = call.world.get(textImages).ways;
      const first = call.query.intValue('cursor');
      const page = task.ready.slice(first, first + PAGE);
      // The cursor is an offset into what is ready, while hasMore looks at the whole task. With 3
      // of 6 ready, cursor 0 gives next 3 and more to come; asking from 3 too early gives an empty
      // page and 3 again.
      const next = first + page.length;
      return {
        candidatePageSize: PAGE,
        candidates: page.map(candidateRecord(clock.now() + previewSeconds * 1000)),
        nextCursor: String(next),
        hasMore: next < task.candidates.length,
        batchProcessing: task.status === 'PARTIAL_READY',
      };
    }),
    post('/p/community/text-image/generations/:generationId/confirm', 'user', (call) => {
      const task = taskOf(call);
      const chosen = task.ready.find(({ id }) => id === call.body.string('candidateId'));
      // A confirmed task passes as well, so confirming again gets an answer and not a 409.
      if (!chosen || !['PARTIAL_READY', 'COMPLETED', 'CONFIRMED'].includes(task.status))
        throw new BusinessError('409', '这组配图已失效，请重新生成');
      task.confirmed = chosen;
      return {
        generationId: task.id,
        media: chosen.pages.map((url, sort) => ({ url, sort, mediaType: 1, ...textCardSize })),
      };
    }),
    post('/p/community/text-image/generations/:generationId/cancel', 'user', (call) => {
      // A stream that is already open notices this at its next turn, and closes after telling the
      // remaining news.
      taskOf(call).isCancelled = true;
    }),
    get('/p/community/text-image/generations/:generationId/events', 'user', (call) => {
      const lastId = Number(call.header('last-event-id') ?? 0);
      return new Response(eventsOf(taskOf(call), lastId, call.world.get(textImages).ways), {
        headers: { 'Content-Type': 'text/event-stream', 'Cache-Control': 'no-store' },
      });
    }),

    get('/dev/text-images/:way', 'anybody', ({ world, path }) => {
      const { ways } = world.get(textImages);
      return ways[wayOf(ways, path.way)];
    }),
    put('/dev/text-images/:way', 'anybody', ({ world, path, wholeBody }) => {
      const { ways } = world.get(textImages);
      // Changed in place, because open streams hold this object and read it anew at each turn.
      Object.assign(ways, { [wayOf(ways, path.way)]: wholeBody });
    }),
  ],
};
