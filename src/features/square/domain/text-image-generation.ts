/** One text on its way to becoming picture cards: what is known of it, and what news make of that. */
import type {
  CommunityTextImageCandidateDto,
  CommunityTextImageCandidatePageDto,
  CommunityTextImageCandidatePageResultDto,
  CommunityTextImageConfirmationResultDto,
  CommunityTextImageEventDto,
  CommunityTextImageGenerationSnapshotDto,
  CommunityTextImageTaskStatus,
} from '@/core/network/api/community/community-text-image-dto';

export type CommunityTextImageViewState =
  /** There is no task. */
  | 'editing'
  | 'creating'
  | 'generatingInitialBatch'
  | 'browsingPartial'
  | 'browsingCompleted'
  | 'confirmed'
  | 'failed'
  | 'cancelled'
  | 'expired';

/** What went wrong last, for whoever looks into it; the user is told by the view state. */
export type CommunityTextImageErrorCode =
  | 'input_empty'
  | 'input_too_long'
  | 'input_control_character'
  | 'create_failed'
  | 'generation_missing'
  | 'network_unavailable'
  | 'candidate_load_failed'
  | 'preview_expired'
  | 'confirm_failed'
  | 'generation_failed';

export interface CommunityTextImageGenerationState {
  readonly viewState: CommunityTextImageViewState;
  readonly text: string;
  readonly generationId: string | null;
  /** From 0 to 100; it never goes back. */
  readonly progress: number;
  readonly candidates: readonly CommunityTextImageCandidateDto[];
  /** With which cursor each candidate was asked for. */
  readonly candidateCursors: ReadonlyMap<string, string | null>;
  readonly selectedCandidateId: string | null;
  readonly selectedPageIndex: number;
  readonly nextCursor: string | null;
  readonly hasMore: boolean;
  /** The service is rendering more of them. */
  readonly batchProcessing: boolean;
  readonly isLoadingCandidates: boolean;
  readonly isReconnecting: boolean;
  readonly lastEventId: string | null;
  readonly errorCode: CommunityTextImageErrorCode | null;
  /** The chosen candidate is on its way to the service. */
  readonly isConfirming: boolean;
  /** What came of that. The task may be confirmed without it, when the answer was lost. */
  readonly confirmation: CommunityTextImageConfirmationResultDto | null;
}

type State = CommunityTextImageGenerationState;
type Change = Partial<State>;
type Candidate = CommunityTextImageCandidateDto;
type Page = CommunityTextImageCandidatePageResultDto;

export const noGeneration: State = {
  viewState: 'editing',
  text: '',
  generationId: null,
  progress: 0,
  candidates: [],
  candidateCursors: new Map(),
  selectedCandidateId: null,
  selectedPageIndex: 0,
  nextCursor: null,
  hasMore: false,
  batchProcessing: false,
  isLoadingCandidates: false,
  isReconnecting: false,
  lastEventId: null,
  errorCode: null,
  isConfirming: false,
  confirmation: null,
};

/** Nothing more comes of it. */
export function isOver({ viewState }: State): boolean {
  return ['confirmed', 'failed', 'cancelled', 'expired'].includes(viewState);
}

/** More is ready than has been loaded. Without any candidate that is so even where nobody said it: loading them failed. */
export function canLoadMore({ hasMore, candidates }: State): boolean {
  return hasMore || candidates.length === 0;
}

/** All there will ever be has been loaded, and the user chooses. */
export function isComplete(state: State): boolean {
  return state.viewState === 'browsingCompleted' && !canLoadMore(state) && !state.batchProcessing;
}

export function selectedCandidateOf(state: State): CommunityTextImageCandidateDto | null {
  return state.candidates.find(({ candidateId }) => candidateId === state.selectedCandidateId) ?? null;
}

export function selectedPagesOf(state: State): readonly CommunityTextImageCandidatePageDto[] {
  return selectedCandidateOf(state)?.pages ?? [];
}

const viewStates: Record<CommunityTextImageTaskStatus, CommunityTextImageViewState> = {
  processing: 'generatingInitialBatch',
  partialReady: 'browsingPartial',
  completed: 'browsingCompleted',
  confirmed: 'confirmed',
  failed: 'failed',
  cancelled: 'cancelled',
  expired: 'expired',
};

function viewStateOf(status: CommunityTextImageTaskStatus, { candidates }: State) {
  const hasCards = candidates.length > 0;
  return hasCards && (status === 'failed' || status === 'processing')
    ? 'browsingPartial'
    : viewStates[status];
}

/** Late news don't take back that all is there. */
function onward(state: State, next: CommunityTextImageViewState): CommunityTextImageViewState {
  const isBack = next === 'generatingInitialBatch' || next === 'browsingPartial';
  return state.viewState === 'browsingCompleted' && isBack ? state.viewState : next;
}

const further = (state: State, progress: number) => Math.min(100, Math.max(state.progress, progress));

export function afterEvent(state: State, event: CommunityTextImageEventDto): Change {
  const change: Change = {
    progress: further(state, event.progress),
    lastEventId: event.id || state.lastEventId,
    hasMore: event.hasMore ?? state.hasMore,
    batchProcessing: event.batchProcessing,
    isReconnecting: false,
  };
  switch (event.type) {
    case 'initialBatchReady':
      return { ...change, viewState: onward(state, 'browsingPartial'), progress: 100 };
    case 'completed':
      return { ...change, viewState: 'browsingCompleted', batchProcessing: false };
    case 'failed': {
      const end = { ...change, hasMore: false, batchProcessing: false };
      return state.candidates.length > 0
        ? { ...end, viewState: 'browsingCompleted', errorCode: null }
        : { ...end, viewState: 'failed', errorCode: 'generation_failed' };
    }
    case 'cancelled':
      return { ...change, viewState: 'cancelled', text: '' };
    case 'snapshot':
      return { ...change, viewState: onward(state, viewStateOf(event.status, state)) };
    default:
      return change;
  }
}

export function afterSnapshot(state: State, snapshot: CommunityTextImageGenerationSnapshotDto): Change {
  return {
    viewState: viewStateOf(snapshot.status, state),
    progress: further(state, snapshot.progress),
    nextCursor: snapshot.nextCursor ?? state.nextCursor,
    hasMore: snapshot.hasMore,
    batchProcessing: snapshot.batchProcessing,
    lastEventId: snapshot.lastEventId ?? state.lastEventId,
    isReconnecting: false,
    errorCode: null,
  };
}

/** A candidate that is shown stays where and what it is; new ones come behind it. */
export function withCandidates(state: State, page: Page, cursor: string | null): Change {
  const candidates = merged(state.candidates, page, (shown) => shown);
  const suggested = candidates.find(({ isDefault }) => isDefault) ?? candidates[0];
  return {
    candidates,
    candidateCursors: withCursor(state, page, cursor),
    selectedCandidateId: state.selectedCandidateId ?? suggested?.candidateId ?? null,
    nextCursor: page.nextCursor ?? state.nextCursor,
    hasMore: page.hasMore,
    batchProcessing: page.batchProcessing,
    viewState:
      state.viewState === 'generatingInitialBatch' && suggested ? 'browsingPartial' : state.viewState,
  };
}

/** A page that was read before, for the sake of previews that can be seen a while longer. */
export function withFreshPreviews(state: State, page: Page, cursor: string | null): Change {
  return {
    candidates: merged(state.candidates, page, (_, fresh) => fresh),
    candidateCursors: withCursor(state, page, cursor),
  };
}

function merged(
  shown: readonly Candidate[],
  { candidates }: Page,
  choose: (shown: Candidate, fresh: Candidate) => Candidate,
): readonly Candidate[] {
  const fresh = new Map(candidates.map((candidate) => [candidate.candidateId, candidate]));
  const kept = shown.map((candidate) => choose(candidate, fresh.get(candidate.candidateId) ?? candidate));
  for (const { candidateId } of shown) fresh.delete(candidateId);
  return [...kept, ...fresh.values()];
}

function withCursor({ candidateCursors }: State, { candidates }: Page, cursor: string | null) {
  return new Map([
    ...candidateCursors,
    ...candidates.map(({ candidateId }) => [candidateId, cursor] as const),
  ]);
}

/** Whoever looks at a preview for longer than this shouldn't see it vanish. */
const PREVIEW_LASTS_MS = 30_000;

export function needsFreshPreviews(state: State, now: number): boolean {
  return selectedPagesOf(state).some(
    ({ previewExpiresAt }) =>
      previewExpiresAt !== null && previewExpiresAt.getTime() <= now + PREVIEW_LASTS_MS,
  );
}
