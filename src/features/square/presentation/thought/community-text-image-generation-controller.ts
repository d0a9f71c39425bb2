import { type Cancel, clock } from '@/core/async/clock';
import { Log } from '@/core/log/log';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import type {
  CommunityTextImageConfirmationResultDto,
  CommunityTextImageEventDto,
} from '@/core/network/api/community/community-text-image-dto';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Controller, provideController } from '@/core/state/provider';
import {
  CommunityTextImageInput,
  type CommunityTextImageInputError,
} from '../../domain/community-text-image-input';
import {
  afterEvent,
  afterSnapshot,
  type CommunityTextImageErrorCode,
  type CommunityTextImageGenerationState,
  canLoadMore,
  isComplete,
  isOver,
  needsFreshPreviews,
  noGeneration,
  selectedPagesOf,
  withCandidates,
  withFreshPreviews,
} from '../../domain/text-image-generation';
import { GenerationEvents } from './generation-events';

const CHECK_MS = 600_000;

const inputErrorCodes: Record<CommunityTextImageInputError, CommunityTextImageErrorCode> = {
  empty: 'input_empty',
  tooLong: 'input_too_long',
  controlCharacter: 'input_control_character',
};

/** What belongs to one task and to no other; an answer for an older one changes nothing. */
interface Task {
  readonly events: GenerationEvents;
  /** Where the service said that the events are. */
  eventUrl: string | null;
  /** The candidate that was last sent for good. Sent again with the same key, it is confirmed once. */
  sent: { readonly candidateId: string; readonly idempotencyKey: string } | null;
  isRefreshing: boolean;
}

/**
 * Turns a text into picture cards: has the service render it, follows that over a stream that may break at any time, and
 * confirms the candidate that the user chose. Its pages come and go; while none is attached, it rests.
 */
export class CommunityTextImageGenerationController extends Controller<CommunityTextImageGenerationState> {
  private task = this.newTask();
  private isAttached = false;
  private stopChecking: Cancel = () => {};

  protected override build(): CommunityTextImageGenerationState {
    this.ref.listen(networkReachabilityRecoveryProvider, () => {
      if (this.state.isReconnecting) void this.resume();
    });
    this.ref.onDispose(() => this.detach());
    return noGeneration;
  }

  /** Answers the new task's id; null when the text won't do or the service didn't take it. */
  async startGeneration(entered: string): Promise<string | null> {
    this.isAttached = true;
    const { error, text } = CommunityTextImageInput.tryNormalize(entered);
    if (error) {
      this.patch({ viewState: 'editing', errorCode: inputErrorCodes[error] });
      return null;
    }
    const task = this.begin({ viewState: 'creating', text });
    try {
      const created = await this.api.createGeneration({ text, idempotencyKey: newKey() });
      if (!this.isWanted(task)) return null;
      task.eventUrl = created.eventUrl;
      this.patch({ viewState: 'generatingInitialBatch', generationId: created.generationId });
      this.subscribe(task);
      return created.generationId;
    } catch (error) {
      if (this.isWanted(task)) this.fail('create_failed', error, { viewState: 'failed' });
      return null;
    }
  }

  /** Takes up a task that began elsewhere. */
  async restore(generationId: string): Promise<void> {
    const id = generationId.trim();
    this.isAttached = true;
    this.begin(
      id
        ? { viewState: 'generatingInitialBatch', generationId: id }
        : { viewState: 'failed', errorCode: 'generation_missing' },
    );
    await this.resume();
  }

  /** Finds out how far the task is, catches up and listens again. */
  async resume(): Promise<void> {
    const { task } = this;
    const { generationId } = this.state;
    if (!generationId || !this.isWanted(task) || isOver(this.state)) return;
    if (isComplete(this.state)) return this.rest(task);
    try {
      const snapshot = await this.api.fetchSnapshot({ generationId });
      if (!this.isWanted(task) || isOver(this.state)) return;
      this.patch(afterSnapshot(this.state, snapshot));
      const isCompleted = snapshot.status === 'completed';
      if (isOver(this.state) || snapshot.status === 'failed') return this.rest(task);
      if (this.state.candidates.length === 0) await this.loadCandidates(null);
      else if (!isCompleted && this.state.hasMore) await this.loadCandidates(this.state.nextCursor);
      if (!this.isWanted(task)) return;
      if (isCompleted) this.rest(task);
      else this.subscribe(task);
    } catch (error) {
      if (!this.isWanted(task) || isOver(this.state)) return;
      this.fail('network_unavailable', error, { isReconnecting: true });
      // The network may be there and only the service away: then nobody tells when it is back.
      if (this.state.viewState !== 'browsingCompleted') task.events.lose();
    }
  }

  /** The app is in front: now and then it looks whether it has missed anything. */
  beginForeground(): void {
    this.isAttached = true;
    this.endForeground();
    const { generationId } = this.state;
    if (!generationId || isOver(this.state) || isComplete(this.state)) return;
    this.stopChecking = clock.after(CHECK_MS, () => {
      void this.resume();
      this.beginForeground();
    });
  }

  endForeground(): void {
    this.stopChecking();
  }

  /** Nobody looks any more. The service goes on with the task. */
  detach(): void {
    this.isAttached = false;
    this.endForeground();
    this.task.events.close();
  }

  async loadMore(): Promise<void> {
    if (canLoadMore(this.state)) await this.loadCandidates(this.state.nextCursor);
  }

  selectCandidate(candidateId: string): void {
    const { isConfirming, viewState, candidates, selectedCandidateId } = this.state;
    if (isConfirming || viewState === 'confirmed') return;
    if (!candidates.some((candidate) => candidate.candidateId === candidateId)) return;
    if (candidateId !== selectedCandidateId) this.task.sent = null;
    this.patch({ selectedCandidateId: candidateId, selectedPageIndex: 0 });
    this.keepPreviewsFresh();
  }

  selectPage(index: number): void {
    if (!selectedPagesOf(this.state)[index]) return;
    this.patch({ selectedPageIndex: index });
    this.keepPreviewsFresh();
  }

  async refreshPreview(): Promise<void> {
    const { task } = this;
    const { generationId, selectedCandidateId, candidateCursors } = this.state;
    if (!generationId || !selectedCandidateId || task.isRefreshing || !this.isWanted(task)) return;
    const cursor = candidateCursors.get(selectedCandidateId) ?? null;
    task.isRefreshing = true;
    try {
      const page = await this.api.fetchCandidates({ generationId, cursor });
      if (this.isWanted(task)) this.patch(withFreshPreviews(this.state, page, cursor));
    } catch (error) {
      if (this.isWanted(task)) this.fail('preview_expired', error);
    } finally {
      task.isRefreshing = false;
    }
  }

  /** Answers the pictures that stay; null when that failed, or is under way already. */
  async confirm(): Promise<CommunityTextImageConfirmationResultDto | null> {
    const { task } = this;
    const { generationId, selectedCandidateId: candidateId, isConfirming, confirmation } = this.state;
    if (confirmation) return confirmation;
    if (!generationId || !candidateId || isConfirming || !this.isWanted(task)) return null;
    if (task.sent?.candidateId !== candidateId) task.sent = { candidateId, idempotencyKey: newKey() };
    this.patch({ isConfirming: true, errorCode: null });
    try {
      const result = await this.api.confirmCandidate({ generationId, ...task.sent });
      if (this.isWanted(task)) {
        this.rest(task);
        this.patch({ viewState: 'confirmed', isConfirming: false, confirmation: result, text: '' });
      }
      return result;
    } catch (error) {
      if (this.isWanted(task)) this.fail('confirm_failed', error, { isConfirming: false });
      return null;
    }
  }

  /** The task is over for the user, even if the service couldn't be told; then it fails. */
  async cancel(): Promise<void> {
    const { task } = this;
    const { generationId } = this.state;
    if (!generationId || !this.isWanted(task) || isOver(this.state)) return;
    try {
      await this.api.cancelGeneration({ generationId });
    } finally {
      if (this.isWanted(task)) {
        this.rest(task);
        this.patch({ viewState: 'cancelled', text: '' });
      }
    }
  }

  private get api() {
    return this.ref.container.read(communityApiProvider).textImage;
  }

  private newTask(): Task {
    const events = new GenerationEvents({
      heard: (event) => this.hear(event),
      lost: () => this.patch({ isReconnecting: true }),
      retry: () => void this.resume(),
    });
    return { events, eventUrl: null, sent: null, isRefreshing: false };
  }

  private begin(first: Partial<CommunityTextImageGenerationState>): Task {
    this.task.events.close();
    this.task = this.newTask();
    this.state = { ...noGeneration, ...first };
    return this.task;
  }

  private isWanted(task: Task): boolean {
    return this.isAttached && this.task === task && this.ref.isCurrent;
  }

  private subscribe(task: Task): void {
    const { generationId } = this.state;
    if (!generationId || isOver(this.state) || this.state.viewState === 'browsingCompleted') return;
    task.events.open((signal) =>
      this.api.watchEvents({
        generationId,
        eventUrl: task.eventUrl,
        lastEventId: this.state.lastEventId,
        signal,
      }),
    );
  }

  private hear(event: CommunityTextImageEventDto): void {
    if (isOver(this.state)) return;
    this.patch(afterEvent(this.state, event));
    const { viewState, nextCursor } = this.state;
    if (event.type === 'initialBatchReady') void this.loadCandidates(null);
    if (event.type === 'candidateBatchReady' && viewState.startsWith('browsing'))
      void this.loadCandidates(nextCursor);
    if (isOver(this.state) || viewState === 'browsingCompleted') this.rest(this.task);
  }

  /** There is nothing more to hear. */
  private rest(task: Task): void {
    task.events.close();
    if (isOver(this.state) || isComplete(this.state)) this.endForeground();
    if (!isOver(this.state)) this.keepPreviewsFresh();
  }

  /** One page at a time; whoever asks in between finds the rest by `hasMore`. */
  private async loadCandidates(cursor: string | null): Promise<void> {
    const { task } = this;
    const { generationId, isLoadingCandidates } = this.state;
    if (!generationId || isLoadingCandidates || !this.isWanted(task)) return;
    this.patch({ isLoadingCandidates: true, errorCode: null });
    try {
      const page = await this.api.fetchCandidates({ generationId, cursor });
      if (!this.isWanted(task)) return;
      this.patch(withCandidates(this.state, page, cursor));
      this.keepPreviewsFresh();
    } catch (error) {
      if (this.isWanted(task)) this.fail('candidate_load_failed', error);
    } finally {
      if (this.task === task) this.patch({ isLoadingCandidates: false });
    }
  }

  private keepPreviewsFresh(): void {
    if (needsFreshPreviews(this.state, clock.now())) void this.refreshPreview();
  }

  private fail(
    errorCode: CommunityTextImageErrorCode,
    error: unknown,
    change: Partial<CommunityTextImageGenerationState> = {},
  ): void {
    Log.w(`[TextImage] ${errorCode} generationId=${this.state.generationId}`, error);
    this.patch({ ...change, errorCode });
  }
}

/** A call that is repeated with the same key is done once. */
function newKey(): string {
  const [random = 0] = crypto.getRandomValues(new Uint32Array(1));
  return `${clock.now() * 1000}-${random.toString(16)}`;
}

export const communityTextImageGenerationControllerProvider = provideController(
  'communityTextImageGenerationControllerProvider',
  () => new CommunityTextImageGenerationController(),
  { keep: 'account' },
);
