import type { LiveSoundMode } from '@/host/channels/live-sound';

/** How the anchor's sound is worked on, as the host tells it. */
export interface LiveSoundSnapshot {
  readonly supported: boolean;
  /** What the anchor has chosen; null while nobody knows. */
  readonly selectedMode: LiveSoundMode | null;
  /** What the sound runs through now. */
  readonly activeMode: LiveSoundMode | null;
  /** The host can't be asked, or makes no sense, while it is "unavailable". */
  readonly phase: 'idle' | 'starting' | 'active' | 'failed' | 'unsupported' | 'unavailable';
  readonly failure: LiveSoundFailure | null;
}

export type LiveSoundFailure = 'unavailable' | 'invalidResponse' | 'nativeFailure';

export const canSelect = ({
  supported,
  selectedMode,
  activeMode,
  phase,
  failure,
}: LiveSoundSnapshot): boolean =>
  supported &&
  selectedMode !== null &&
  failure === null &&
  (phase === 'idle' || (phase === 'active' && activeMode !== null));

/** The host goes on with the former mode, which it changes when the sound begins anew. */
export const hasModeMismatch = ({
  supported,
  selectedMode,
  activeMode,
  phase,
  failure,
}: LiveSoundSnapshot): boolean =>
  supported && failure === null && phase === 'active' && activeMode !== null && activeMode !== selectedMode;
