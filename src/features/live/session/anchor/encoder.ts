import { Log } from '@/core/log/log';
import type { LiveObsEligibility } from '@/core/network/api/live/live-obs-api';
import type {
  LiveControlGrantV2,
  LiveRuntimeSnapshotV2,
} from '@/core/network/api/live/live-record-runtime-v2-api';
import { Controller, provideController } from '@/core/state/provider';
import { liveObsRepositoryProvider } from '../../room/data/live-obs-repository';
import { roomProvider } from '../../room/state/room';
import { ownBroadcastProvider } from './own-broadcast';

/** Where the pictures come from: this phone's camera, or an encoder on a computer. */
export type LivePrepublishMode = 'mobile' | 'obs';

export type ObsPublishCredential = NonNullable<LiveControlGrantV2['obsPublishCredential']>;

export interface LiveObsPrepublishState {
  readonly mode: LivePrepublishMode;
  readonly eligibility: LiveObsEligibility | null;
  /** The anchor's open broadcast, when an encoder feeds it. */
  readonly record: LiveRuntimeSnapshotV2 | null;
  /** A secret: in memory alone, and in no log. */
  readonly credentials: ObsPublishCredential | null;
  readonly isKeyRevealed: boolean;
  readonly loading: boolean;
  readonly failure: string | null;
}

const atStart: LiveObsPrepublishState = {
  mode: 'mobile',
  eligibility: null,
  record: null,
  credentials: null,
  isKeyRevealed: false,
  loading: false,
  failure: null,
};

export type LiveObsGuidanceStage =
  'readyToPublish' | 'waitingForObs' | 'living' | 'interrupted' | 'disconnected' | 'failed';

export const showObsEntry = ({ eligibility, record }: LiveObsPrepublishState): boolean =>
  record !== null ||
  (eligibility?.realNameVerified === true && eligibility.anchorReviewed && eligibility.obsPushEnabled);

/** A broadcast may begin the way that is chosen. */
export const canPublish = (state: LiveObsPrepublishState): boolean =>
  !state.loading && (state.mode === 'mobile' || showObsEntry(state));

export function guidanceStage({ failure, record, mode }: LiveObsPrepublishState): LiveObsGuidanceStage {
  if (failure) return 'failed';
  switch (record?.liveState) {
    case 'LIVE':
      return 'living';
    case 'PAUSED':
    case 'INTERRUPTED':
      return 'interrupted';
    case 'PREPARING':
      return 'waitingForObs';
    case 'ENDED':
      return 'disconnected';
    default:
      return mode === 'obs' ? 'readyToPublish' : 'disconnected';
  }
}

/** The anchor's choice between camera and encoder, and what the encoder needs to know. */
export class LiveObsPrepublishController extends Controller<LiveObsPrepublishState> {
  protected override build(): LiveObsPrepublishState {
    return atStart;
  }

  protected override start(): void {
    // An encoder's broadcast can only be gone on with as such.
    this.ref.listen(
      roomProvider,
      ({ record }) => {
        if (record?.sourceMode === 'OBS') this.patch({ record, mode: 'obs' });
        else if (this.state.record) this.settle();
      },
      { immediate: true },
    );
  }

  /** Asks whether the user may use an encoder at all. */
  async initialize(): Promise<void> {
    if (this.state.loading) return;
    this.patch({ loading: true, failure: null });
    try {
      const eligibility = await this.ref.handle(liveObsRepositoryProvider).getEligibility();
      this.patch({ eligibility, loading: false });
    } catch (error) {
      Log.w('[LiveObsRuntimeV2] 初始化 OBS 入口失败', error);
      this.patch({ failure: 'OBS_ELIGIBILITY_UNAVAILABLE', loading: false });
    }
  }

  select(mode: LivePrepublishMode): void {
    if (this.state.loading || mode === this.state.mode) return;
    if (mode === 'obs') {
      if (showObsEntry(this.state)) this.patch({ mode, failure: null });
    } else if (this.state.record) {
      this.patch({ failure: 'LIVE_SOURCE_MODE_CONFLICT' });
      // Another device may have ended it.
      void this.ref.handle(ownBroadcastProvider).readAgain();
    } else this.patch({ mode, failure: null, isKeyRevealed: false, credentials: null });
  }

  /** Null for a new attempt. */
  publishFailed(error: unknown): void {
    this.patch({ failure: error === null ? null : error instanceof Error ? error.name : 'Error' });
  }

  takeCredentials(credentials: ObsPublishCredential): void {
    this.patch({ credentials, isKeyRevealed: false, failure: null });
  }

  /** Without a key there is nothing to show. */
  revealStreamKey(): void {
    if (this.state.credentials?.streamKey.trim()) this.patch({ isKeyRevealed: true });
  }

  hideStreamKey(): void {
    this.patch({ isKeyRevealed: false });
  }

  /** The broadcast is over or another device's: the camera is the usual way again. */
  private settle(): void {
    this.state = { ...atStart, eligibility: this.state.eligibility };
  }
}

export const liveObsPrepublishControllerProvider = provideController(
  'liveObsPrepublishControllerProvider',
  () => new LiveObsPrepublishController(),
  { keep: 'visit' },
);
