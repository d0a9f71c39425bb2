/**
 * Over a service whose stream ends, falls silent or says things twice, and whose answers may never come: the user still
 * gets the cards, and what is confirmed is confirmed once.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import {
  CommunityTextImageCandidatePageResultDto,
  CommunityTextImageConfirmationResultDto,
  CommunityTextImageEventDto,
  CommunityTextImageGenerationCreatedDto,
  CommunityTextImageGenerationSnapshotDto,
} from '@/core/network/api/community/community-text-image-dto';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { override } from '@/core/state/container';
import { anna, openTestAccount } from '@/shared/account/open-test-account';
import {
  type CommunityTextImageGenerationController,
  communityTextImageGenerationControllerProvider,
} from './community-text-image-generation-controller';

/**
 * Pauses, late answers and expiry times go by this clock, which the tests move with `clock.pass`.
 */
const clock = testClock();
let service: Service;
let generation: CommunityTextImageGenerationController;
let recover: () => void;

// Each test gets its own service and account, so neither cards nor keys are carried over from the
// one before.
beforeEach(() => {
  service = new Service();
  const { container } = openTestAccount(anna, [
    override(communityApiProvider, () => ({ textImage: service.api }) as never),
  ]);
  generation = container.handle(communityTextImageGenerationControllerProvider);
  recover = () => container.handle(networkReachabilityRecoveryProvider).notifyTrustedRecovery(1);
});
afterEach(() => {
  // Detaching has to clear every timer: a pause still waiting on the clock fails the test that
  // left it.
  generation.detach();
  expect(clock.waiting).toBe(0);
});

/** Renders nothing by itself: a test says what it says. */
class Service {
  status = 'PROCESSING';
  /**
   * The cards ready by now. The cursor is an index into this list: after two cards it is 2, and a
   * third one pushed later is all that the next fetch brings.
   */
  ready: { candidateId: string; isDefault?: boolean; pages?: object[] }[] = [];
  /**
   * Noted before a fault can strike, so lost calls are counted too.
   */
  readonly calls: string[] = [];
  /**
   * One for each confirmation the service carried out, also when its answer was lost.
   */
  readonly keys: string[] = [];
  /** Throws what becomes of a call before it is done, or after. */
  fault: (call: string, isDone: boolean) => void = () => {};
  /** Such a call is carried out at once and answered after that many milliseconds. */
  late: Record<string, number> = {};
  /**
   * The stream opened last; each new watch replaces it.
   */
  private stream: { say: (event: object | null) => void } | null = null;

  /**
   * Null ends the stream. Passing zero milliseconds lets waiting promises run, so whoever awaits
   * this sees what the event has led to.
   */
  say(event: object | null) {
    this.stream?.say(event);
    return clock.pass(0);
  }

  /**
   * Makes a fake call of a name and an answer. The result is made before the wait, so a late
   * answer tells what was true when it was asked for. A fault at the second point leaves the
   * service changed while the caller hears only of a failure.
   */
  private call =
    <A, R>(name: string, answer: (ask: A) => R) =>
    async (ask: A) => {
      this.calls.push(name);
      this.fault(name, false);
      const result = answer(ask);
      const lateMs = this.late[name];
      if (lateMs) await sleep(lateMs);
      this.fault(name, true);
      return result;
    };

  /**
   * Has to stand below `call`: class fields are set in their order, and these use it at once.
   */
  readonly api = {
    createGeneration: this.call('create', () =>
      CommunityTextImageGenerationCreatedDto.fromJson({ generationId: '7' }),
    ),
    fetchSnapshot: this.call('snapshot', ({ generationId }: { generationId: string }) =>
      CommunityTextImageGenerationSnapshotDto.fromJson({ generationId, status: this.status }),
    ),
    fetchCandidates: this.call('candidates', ({ cursor }: { cursor?: string | null }) =>
      CommunityTextImageCandidatePageResultDto.fromJson({
        candidates: this.ready.slice(Number(cursor ?? 0)),
        nextCursor: this.ready.length,
      }),
    ),
    confirmCandidate: this.call('confirm', ({ idempotencyKey }: { idempotencyKey: string }) => {
      this.keys.push(idempotencyKey);
      // From here on snapshots say so too, even if this answer is lost.
      this.status = 'CONFIRMED';
      // Given out of order, so a test can see that the result is sorted by `sort`.
      const media = [2, 0, 1].map((sort) => ({ url: `/${sort}`, sort, width: 3, height: 4 }));
      return CommunityTextImageConfirmationResultDto.fromJson({ generationId: '7', media });
    }),
    cancelGeneration: this.call('cancel', () => null),
    watchEvents: ({ signal }: { signal: AbortSignal }) => {
      this.calls.push('watch');
      // Holds events said while nobody is reading, so none is lost.
      const waiting: (object | null)[] = [];
      // Does nothing until the reader runs dry and puts its own wake-up here.
      let wake = () => {};
      this.stream = {
        say: (event) => {
          waiting.push(event);
          wake();
        },
      };
      signal.addEventListener('abort', () => this.stream?.say(null));
      return (async function* () {
        for (;;) {
          const next = waiting.shift();
          // Null is the end, undefined an empty queue; only the strict comparison tells them
          // apart.
          if (next === null) return;
          if (next) yield CommunityTextImageEventDto.fromJson(next);
          else await new Promise<void>((resolve) => (wake = resolve));
        }
      })();
    },
  };
}

const shown = () => generation.state.candidates.map(({ candidateId }) => candidateId);
/**
 * By default the call is lost before the service acts; with `afterwards` the service has acted and
 * only the answer is lost.
 */
const refuse =
  (name: string, afterwards = false) =>
  (call: string, isDone: boolean) => {
    if (call === name && isDone === afterwards) throw new Error('lost');
  };

test('cards come as they are ready, and none twice', async () => {
  expect(await generation.startGeneration(' 你好 ')).toBe('7');
  service.ready = [{ candidateId: 'a' }, { candidateId: 'b', isDefault: true }];
  await service.say({ id: '1', type: 'initial_batch_ready', progress: 30 });
  // The event says 30, but with the first cards there the progress stands at 100.
  expect(generation.state).toMatchObject({ viewState: 'browsingPartial', progress: 100, text: '你好' });
  service.ready.push({ candidateId: 'c', isDefault: true });
  await service.say({ id: '2', type: 'candidate_batch_ready' });
  await service.say({ id: '2', type: 'candidate_batch_ready' });
  await service.say({ id: '3', type: 'completed' });
  expect(shown()).toEqual(['a', 'b', 'c']);
  // `b` stays selected although `c`, which came later, is marked as default too.
  expect(generation.state).toMatchObject({ viewState: 'browsingCompleted', selectedCandidateId: 'b' });
  // One fetch for each batch: neither the repeated event nor the end of the task asks again.
  expect(service.calls.filter((call) => call === 'candidates')).toHaveLength(2);
});

test('a stream that ends or falls silent is opened again, after longer and longer pauses', async () => {
  await generation.startGeneration('你好');
  const watches = () => service.calls.filter((call) => call === 'watch').length;
  // The pauses double from one second and stay at eight. The first stream came with the start, so
  // `at + 1` are open before a pause is over and one more after it.
  for (const [at, pause] of [1000, 2000, 4000, 8000, 8000].entries()) {
    await service.say(null);
    expect(generation.state.isReconnecting).toBe(true);
    await clock.pass(pause - 1);
    expect(watches()).toBe(at + 1);
    await clock.pass(1);
    expect(watches()).toBe(at + 2);
  }
  await service.say({ id: '1', type: 'rendering' });
  // The stream is still open, but ten seconds without a word count as lost.
  await clock.pass(10_000);
  expect(generation.state.isReconnecting).toBe(true);
  service.status = 'COMPLETED';
  service.ready = [{ candidateId: 'a' }];
  // No event tells of the card: the snapshot read on reconnecting says the task is completed, and
  // the cards are fetched from there.
  await clock.pass(1000);
  expect([generation.state.viewState, shown()]).toEqual(['browsingCompleted', ['a']]);
});

test('a service that is away is asked again after a pause, or when the network is back', async () => {
  await generation.startGeneration('你好');
  service.fault = refuse('snapshot');
  await service.say(null);
  // Reconnecting begins with a snapshot. The first comes a second after the stream ends and fails,
  // the second two seconds later.
  await clock.pass(1000);
  expect(generation.state).toMatchObject({ isReconnecting: true, errorCode: 'network_unavailable' });
  const asked = () => service.calls.filter((call) => call === 'snapshot').length;
  expect(asked()).toBe(1);
  await clock.pass(2000);
  expect(asked()).toBe(2);
  service.fault = () => {};
  // No time passes after this, so it is the recovery that brings the task back and not the end of
  // a pause.
  recover();
  await clock.pass(0);
  expect(generation.state).toMatchObject({ isReconnecting: false, errorCode: null });
});

test('a confirmation whose answer is lost is sent again as the same one', async () => {
  service.ready = [{ candidateId: 'a' }, { candidateId: 'b' }];
  await generation.restore('7');
  service.fault = refuse('confirm', true);
  const first = generation.confirm();
  // A second tap during the first confirmation gets null and sends nothing, as the count of keys
  // shows at the end.
  expect(await generation.confirm()).toBeNull();
  expect(await first).toBeNull();
  // The task is confirmed by now, but nobody knows with which pictures.
  await generation.resume();
  expect(generation.state).toMatchObject({ viewState: 'confirmed', isConfirming: false, confirmation: null });
  service.fault = () => {};
  const result = await generation.confirm();
  expect(result?.media.map(({ url }) => url)).toEqual(['/0', '/1', '/2']);
  // Once known, the result is handed out again without another call.
  expect(await generation.confirm()).toBe(result);
  // Two confirmations reached the service under one key, by which it can tell the second for a
  // repeat.
  expect([service.keys.length, new Set(service.keys).size]).toEqual([2, 1]);
});

test('another candidate is another confirmation', async () => {
  service.ready = [{ candidateId: 'a' }, { candidateId: 'b' }];
  await generation.restore('7');
  service.fault = refuse('confirm', true);
  await generation.confirm();
  generation.selectCandidate('b');
  await generation.confirm();
  // The key belongs to the choice: under the old one, `b` would pass for a repeat of `a`.
  expect(new Set(service.keys).size).toBe(2);
});

test('news read while a confirmation is under way don’t make it look done', async () => {
  service.ready = [{ candidateId: 'a' }];
  await generation.restore('7');
  const confirming = generation.confirm();
  // This snapshot may already say CONFIRMED, yet the state goes on confirming until the answer
  // with the pictures is in.
  const resumed = generation.resume();
  expect(generation.state.isConfirming).toBe(true);
  await Promise.all([confirming, resumed]);
  expect(generation.state).toMatchObject({ viewState: 'confirmed', isConfirming: false });
  expect(generation.state.confirmation).not.toBeNull();
});

test('news from before a confirmation don’t take it back', async () => {
  service.ready = [{ candidateId: 'a' }, { candidateId: 'b' }];
  await generation.restore('7');
  service.late = { snapshot: 500 };
  // The service settles this answer while the task is still processing, but it arrives 500
  // milliseconds later, after the confirmation.
  const resumed = generation.resume();
  await generation.confirm();
  await clock.pass(500);
  await resumed;
  // A confirmed task takes no other choice. Had the old news reopened it, `b` would now be
  // selected.
  generation.selectCandidate('b');
  expect(generation.state).toMatchObject({ viewState: 'confirmed', selectedCandidateId: 'a' });
});

test('news from before the first cards don’t take them off the screen', async () => {
  await generation.startGeneration('你好');
  service.late = { snapshot: 500 };
  const resumed = generation.resume();
  service.ready = [{ candidateId: 'a' }];
  // Overtakes the snapshot, which knows of no cards yet and must not lead back to waiting for
  // them.
  await service.say({ id: '1', type: 'initial_batch_ready' });
  expect(generation.state.viewState).toBe('browsingPartial');
  await clock.pass(500);
  await resumed;
  expect(generation.state.viewState).toBe('browsingPartial');
});

test('previews are asked for anew before they expire, once', async () => {
  // The address carries the lifetime, so old and new previews can be told apart.
  const page = (lasts: number) => ({
    previewUrl: `/${lasts}`,
    previewExpiresAt: clock.now() + lasts,
    width: 3,
    height: 4,
  });
  service.ready = [{ candidateId: 'a', pages: [page(60_000), page(60_000)] }];
  service.status = 'COMPLETED';
  await generation.restore('7');
  // Of 60 seconds 29 are left, which is near enough to the end to ask for new previews.
  await clock.pass(31_000);
  service.ready = [{ candidateId: 'a', pages: [page(90_000), page(90_000)] }];
  service.calls.length = 0;
  // Two turns in a row, but the second must not start another fetch.
  generation.selectPage(1);
  generation.selectPage(0);
  await clock.pass(0);
  expect(service.calls).toEqual(['candidates']);
  expect(generation.state.candidates[0]?.pages[0]?.previewUrl).toBe('/90000');
});

test('an answer for an older task changes nothing, nor does anything after the last page has gone', async () => {
  service.ready = [{ candidateId: 'old' }];
  // Not awaited: its answer comes when the next task has begun, and its card must not show up
  // there.
  const older = generation.restore('7');
  service.ready = [];
  await generation.startGeneration('new');
  await older;
  expect(shown()).toEqual([]);
  generation.detach();
  // Nobody listens after detaching, so even a failure leaves the state as it was.
  await service.say({ id: '9', type: 'failed' });
  expect(generation.state.viewState).toBe('generatingInitialBatch');
});

test('a task that fails with some cards ready leaves them to choose from', async () => {
  service.ready = [{ candidateId: 'a' }];
  await generation.restore('7');
  await service.say({ id: '1', type: 'failed' });
  // With a card to choose from, the failure ends the task like a completion and shows no error.
  expect(generation.state).toMatchObject({ viewState: 'browsingCompleted', errorCode: null });
  service.fault = refuse('cancel');
  // The caller hears of the lost call, but the task counts as cancelled here all the same.
  await expect(generation.cancel()).rejects.toThrow('lost');
  expect(generation.state.viewState).toBe('cancelled');
});

test('cards that could not be loaded when they were ready can still be had', async () => {
  await generation.startGeneration('你好');
  service.ready = [{ candidateId: 'a' }];
  service.fault = refuse('candidates');
  await service.say({ id: '1', type: 'initial_batch_ready' });
  await service.say({ id: '2', type: 'completed' });
  // Nothing more is promised, yet `loadMore` still has to ask, because the cards announced earlier
  // never arrived.
  expect(generation.state).toMatchObject({ viewState: 'browsingCompleted', hasMore: false });
  service.fault = () => {};
  await generation.loadMore();
  expect(shown()).toEqual(['a']);
});
