import type { LiveAnchorVideoProfile } from '@/shared/media/live/live-anchor-video-profile';

/** What the anchor has chosen: that the app finds the best picture by itself, or one that stays. */
export type LiveAnchorQualityMode = 'automatic' | LiveAnchorVideoProfile;

/** The line is busy · made smaller · made larger again · changed as the anchor wished · not changed. */
export type LiveQualityNotice = 'network' | 'reduced' | 'restored' | 'switched' | 'failed';

export interface LiveAnchorQualityState {
  readonly mode: LiveAnchorQualityMode;
  readonly profile: LiveAnchorVideoProfile;
  /** A change is on its way. */
  readonly applying: boolean;
  readonly notice: LiveQualityNotice | null;
  /** A smaller picture that is offered with the notice. */
  readonly recommendation: LiveAnchorVideoProfile | null;
}

export const qualityAtStart: LiveAnchorQualityState = {
  mode: 'automatic',
  profile: 'ultraHd',
  applying: false,
  notice: null,
  recommendation: null,
};

/** What was offered goes with its notice. */
export const withoutNotice = (state: LiveAnchorQualityState): LiveAnchorQualityState => ({
  ...state,
  notice: null,
  recommendation: null,
});
