import type { VodPlaySource, VodSubtitleSource } from './vod-play-source';
import { initialState, type VodPlaybackState, type VodViewToken } from './vod-playback-state';
import type { VodPlayerController } from './vod-player-controller';
import type { VodRecoveryPlaybackConfirmation } from './vod-recovery-playback-confirmation';

/** How an operation on a film ended. It never fails in any other way. */
export interface VodOperationResult {
  readonly success: boolean;
  readonly message: string | null;
}

export const succeeded: VodOperationResult = { success: true, message: null };
export const failed = (message: string): VodOperationResult => ({ success: false, message });

/** `preserveFrame` keeps the last picture while a film comes back after a fault. */
export type VodPlaybackRestartMode = 'preserveFrame' | 'terminal';

export interface VodRequest {
  readonly source: VodPlaySource;
  /** In milliseconds. */
  readonly startPosition: number;
  readonly isVisible: boolean;
  readonly mode: VodPlaybackRestartMode;
}

/** The host's player in its view. */
export interface VodNativeSession {
  readonly native: VodPlayerController;
  viewId: number;
  /** Raised by every start: what an earlier one still does is late. */
  serial: number;
  qualitiesReadFor: number;
  /** It has been told what was asked for last. */
  hasFilm: boolean;
  /** It plays, or may play, what has to be stopped before the next film. */
  isUsed: boolean;
  /** It has given up on the film, and only a new start brings that back. */
  isBroken: boolean;
  subtitles: readonly VodSubtitleSource[];
  hasSubtitles: boolean;
  readonly stopHearing: readonly (() => void)[];
}

/** All that belongs to one player on the screen. */
export interface VodViewing {
  readonly token: VodViewToken;
  state: VodPlaybackState;
  session: VodNativeSession | null;
  /** Raised by every command: a step of an earlier one gives up. */
  operation: number;
  /** What was asked for last. */
  request: VodRequest | null;
  /** It waits for a player. */
  isPending: boolean;
  pendingSeek: number | null;
  rate: number;
  isDisposed: boolean;
  release: Promise<void> | null;
  recovery: Promise<VodOperationResult> | null;
  confirmation: VodRecoveryPlaybackConfirmation | null;
  /** The user wants it to rest, or doesn't see it yet, whatever the player does by itself. */
  isHeld: boolean;
  letScreenSleep: (() => void) | null;
}

export const newViewing = (token: VodViewToken): VodViewing => ({
  token,
  state: initialState(token),
  session: null,
  operation: 0,
  request: null,
  isPending: false,
  pendingSeek: null,
  rate: 1,
  isDisposed: false,
  release: null,
  recovery: null,
  confirmation: null,
  isHeld: false,
  letScreenSleep: null,
});
