/*
 * Describes all that is known of one film on the screen, and the named steps by which it changes.
 * A state is never altered in place: each entry of `changes` is a partial state that names only
 * the fields it touches, and what it leaves out stays as it was. The meanings of player events are
 * built from these entries, so a field added to the state has to be considered in each of them.
 */
import { automaticQuality, type VodQualityOption } from './vod-quality-option';

/** The handle of one player on the screen. Only the service makes it. */
export interface VodViewToken {
  readonly name: string;
}

/** Where a film stands after a fault, and what the fault was. */
export type VodPlaybackRecoveryPhase = 'idle' | 'recovering' | 'reconnecting' | 'terminal';
/**
 * "network" and "source" go with a film that may come back, "unrecoverable" with the terminal
 * phase.
 */
export type VodPlaybackFailureKind = 'none' | 'network' | 'source' | 'unrecoverable';

/** What one player shows. All times are in milliseconds. */
export interface VodPlaybackState {
  readonly token: VodViewToken;
  readonly isPlaying: boolean;
  readonly isBuffering: boolean;
  /**
   * An interruption leaves this alone; only the end and a terminal failure take it back.
   */
  readonly hasRenderedFirstFrame: boolean;
  readonly isCompleted: boolean;
  readonly position: number;
  /**
   * 0 while unknown. The progress bar refuses to seek until it is above 0.
   */
  readonly duration: number;
  /** So far it could be played without the network. */
  readonly bufferedPosition: number;
  readonly qualities: readonly VodQualityOption[];
  /**
   * Matches the `index` of an option, as in the initial state; it isn't a place in `qualities`.
   */
  readonly currentQualityIndex: number;
  readonly isLoadingQualities: boolean;
  readonly isSwitchingQuality: boolean;
  readonly recoveryPhase: VodPlaybackRecoveryPhase;
  readonly failureKind: VodPlaybackFailureKind;
  readonly subtitleText: string | null;
  /** Width by height; null until the film has said it. */
  readonly videoAspectRatio: number | null;
  /**
   * Filled by a terminal failure only; an interruption clears it, since the film may still come
   * back.
   */
  readonly errorMessage: string | null;
}

export const initialState = (token: VodViewToken): VodPlaybackState => ({
  token,
  isPlaying: false,
  isBuffering: false,
  hasRenderedFirstFrame: false,
  isCompleted: false,
  position: 0,
  duration: 0,
  bufferedPosition: 0,
  qualities: [automaticQuality],
  currentQualityIndex: automaticQuality.index,
  isLoadingQualities: false,
  isSwitchingQuality: false,
  recoveryPhase: 'idle',
  failureKind: 'none',
  subtitleText: null,
  videoAspectRatio: null,
  errorMessage: null,
});

export type StateChange = Partial<VodPlaybackState>;

/**
 * Shown as buffering rather than as stopped. The position and the first frame aren't mentioned, so
 * they survive the interruption.
 */
const interrupted = { isPlaying: false, isBuffering: true, isCompleted: false, errorMessage: null } as const;

/** What happens to a film, each as what it changes. */
export const changes = {
  recoverableFailure: (failureKind: 'network' | 'source'): StateChange => ({
    ...interrupted,
    recoveryPhase: 'recovering',
    failureKind,
  }),
  // Leaves `failureKind` out, so that the cause of the interruption stays known during the
  // restart.
  recoveryRestarting: (position: number): StateChange => ({
    ...interrupted,
    recoveryPhase: 'recovering',
    position,
  }),
  reconnecting: { ...interrupted, recoveryPhase: 'reconnecting', failureKind: 'network' },
  recovered: { recoveryPhase: 'idle', failureKind: 'none', isCompleted: false, errorMessage: null },
  recoveryCancelled: { recoveryPhase: 'idle', failureKind: 'none', errorMessage: null },
  // Position and duration are kept, so it can still be told where the film broke off.
  terminalFailure: (errorMessage: string): StateChange => ({
    recoveryPhase: 'terminal',
    failureKind: 'unrecoverable',
    errorMessage,
    isPlaying: false,
    isBuffering: false,
    hasRenderedFirstFrame: false,
    isCompleted: false,
    isLoadingQualities: false,
    isSwitchingQuality: false,
    subtitleText: null,
  }),
  // Moves to the very end, as the last progress may fall short of it: 59_750 of 60_000 becomes
  // 60_000. With an unknown duration of 0 the position stays.
  ended: ({ duration, position }: VodPlaybackState): StateChange => ({
    recoveryPhase: 'idle',
    failureKind: 'none',
    isCompleted: true,
    position: duration || position,
    isPlaying: false,
    isBuffering: false,
    hasRenderedFirstFrame: false,
    isSwitchingQuality: false,
    subtitleText: null,
    errorMessage: null,
  }),
} satisfies Record<string, StateChange | ((argument: never) => StateChange)>;

/**
 * The terminal phase doesn't count: such a film isn't on its way back.
 */
export const isInterrupted = ({ recoveryPhase }: VodPlaybackState): boolean =>
  recoveryPhase === 'recovering' || recoveryPhase === 'reconnecting';
