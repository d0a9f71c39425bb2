import { type Cancel, clock } from '@/core/async/clock';
import { isJsonObject, type JsonObject } from '@/core/json/json-object';
import { Log } from '@/core/log/log';
import type { AudiencePullNews } from './audience-pull-lifecycle';
import { isSameSource } from './live-playback-source';
import type { LiveServicePlayerContinuity } from './live-service-player-continuity';
import { pullUrlExpiry } from './pull-url-expiry';
import { RecoveryConfirmation } from './recovery-confirmation';
import type { V2TXLivePlayerListenerType } from './v2-tx-live-player';

const FIRST_PICTURE_MS = 8000;
const NEXT_PICTURE_MS = 4000;
const weakNetworkCodes: readonly number[] = [2202, 4210];
const recoverableCodes: readonly number[] = [-12, -16];

/**
 *     opening ──► returning ──► playing ◄──► stalled
 *
 * `returning` can stall, too. An error makes what has begun `broken` or `terminated`, and any ends as `over`.
 */
type Stage =
  /** Waits for a view, and for the host to begin. */
  | 'opening'
  /** The last picture, or the cover, stands in until the stream has moved for a while. Without one it plays at once. */
  | 'returning'
  | 'playing'
  /** Nothing has moved for long, or somebody wants it to begin anew. */
  | 'stalled'
  /** The network has failed: what still moves doesn't count. */
  | 'broken'
  /** Something else has failed: the room hears no more of it. */
  | 'terminated'
  | 'over';

export interface PullView {
  readonly id: number;
  /** The host has taken it. */
  isBound: boolean;
}

/** One pull of a stream, from its start to its end. It notices when nothing moves any more, and tells how it is doing. */
export class AudiencePull {
  stage: Stage = 'opening';
  url = '';
  readonly id: number;
  /** Pictures come before the host says that it has begun. */
  private isEarly = false;
  private hasFirstFrame = false;
  private probe: Cancel | null = null;
  private lease: Cancel | null = null;
  private readonly confirmation = new RecoveryConfirmation();

  constructor(
    private readonly news: AudiencePullNews,
    private readonly continuity: LiveServicePlayerContinuity,
    private readonly view: () => PullView | null,
  ) {
    this.id = news.begin();
  }

  get isStarted(): boolean {
    return this.stage !== 'opening' && this.stage !== 'over';
  }

  /** Another start of the same stream doesn't join it. */
  get hasFailed(): boolean {
    return this.stage === 'stalled' || this.stage === 'broken' || this.stage === 'terminated';
  }

  open(url: string): void {
    this.url = url;
    this.scheduleLease();
    this.probeAnew();
  }

  /** The host has begun. */
  started(): void {
    this.stage = this.continuity.isFreezing ? 'returning' : 'playing';
    if (this.isEarly && this.stage === 'playing') void this.show();
    this.probeAnew();
  }

  /** The host won't begin. */
  refused(code: number | null): void {
    this.clearProbe();
    this.tellRecovering(code);
  }

  /** Its last picture stands still. Answers false when that can't be held. */
  stall(): Promise<boolean> {
    if (this.stage === 'returning' || this.stage === 'playing') this.stage = 'stalled';
    return this.continuity.freeze();
  }

  end(): void {
    this.stage = 'over';
    this.clearProbe();
    this.confirmation.clear();
    this.lease?.();
  }

  /** Another address of the same stream. */
  renew(url: string): void {
    if (this.stage === 'over' || url === this.url || !isSameSource(url, this.url)) return;
    this.url = url;
    // One that is new and has run out already speaks of this phone's clock, not of the stream.
    if ((pullUrlExpiry(url) ?? Number.POSITIVE_INFINITY) > clock.now()) this.scheduleLease();
  }

  tellRecovering(code: number | null = null): void {
    if (this.stage !== 'over' && this.stage !== 'terminated') this.news.tell('recovering', code);
  }

  hear(type: V2TXLivePlayerListenerType, params: unknown): void {
    if (this.stage === 'over') return;
    const event = isJsonObject(params) ? params : {};
    switch (type) {
      case 'onVideoLoading':
        this.confirmation.clear();
        void this.continuity.freeze();
        return this.armProbe();
      case 'onAudioLoading':
        return this.armProbe();
      case 'onVideoPlaying':
        return this.progress(false);
      case 'onStatisticsUpdate':
        return this.judge(event);
      case 'onWarning':
        return this.heedWarning(codeOf(event));
      case 'onError':
        return this.heedError(codeOf(event));
    }
  }

  private judge(event: JsonObject): void {
    const [netSpeed, videoBitrate, fps] = ['netSpeed', 'videoBitrate', 'fps'].map(
      (key) => Number(event[key]) || 0,
    ) as [number, number, number];
    const isFromNetwork = netSpeed >= 1 && videoBitrate >= 1;
    if (!isFromNetwork) this.confirmation.clear();
    if (videoBitrate > 0 || fps >= 1) this.progress(isFromNetwork);
  }

  private heedWarning(code: number): void {
    if (!weakNetworkCodes.includes(code)) return;
    Log.i(`[LiveService] 观众拉流收到弱网警告，等待视频进展 code=${code}`);
    this.armProbe();
  }

  private heedError(code: number): void {
    this.isEarly = false;
    if (this.stage === 'opening' || this.stage === 'terminated') return;
    void this.stall();
    if (recoverableCodes.includes(code)) {
      this.stage = 'broken';
      Log.w(`[LiveService] 观众拉流收到可恢复网络错误 code=${code}`);
      this.tellRecovering(code);
    } else {
      this.stage = 'terminated';
      this.clearProbe();
      Log.w(`[LiveService] 观众拉流收到 onError，触发状态兜底切换 code=${code}`);
      this.news.tell('terminated', code);
    }
  }

  private progress(isFromNetwork: boolean): void {
    const { stage, continuity } = this;
    // In a view that the host hasn't taken nobody sees it.
    if (this.view()?.isBound === false || stage === 'broken' || stage === 'terminated') return;
    if (stage === 'opening') {
      this.isEarly = true;
      return this.clearProbe();
    }
    // What stands still gives way to nothing but a steady stream.
    const isAwaited = stage !== 'playing' && continuity.isFreezing;
    if (isAwaited && !isFromNetwork) return;
    if (!isAwaited || this.confirmation.confirm()) void this.show();
    this.probeAnew();
  }

  private async show(): Promise<void> {
    const { continuity } = this;
    this.stage = 'playing';
    this.hasFirstFrame = true;
    const isWanted = () => this.stage === 'playing';
    const isMoving = !continuity.isFreezing || (await continuity.release(isWanted));
    if (!isWanted()) return;
    if (isMoving) {
      continuity.setAvailable(true);
      this.news.tell('playing', null);
    } else if (continuity.isStuck) this.tellRecovering();
  }

  private probeAnew(): void {
    this.clearProbe();
    this.armProbe();
  }

  private armProbe(): void {
    if (this.probe || this.stage === 'terminated') return;
    this.probe = clock.after(this.hasFirstFrame ? NEXT_PICTURE_MS : FIRST_PICTURE_MS, () => {
      this.probe = null;
      this.confirmation.clear();
      if (this.stage !== 'opening') void this.stall();
      this.tellRecovering();
      Log.w(
        `[LiveService] 观众视频进展超时 epoch=${this.id} firstFrame=${this.hasFirstFrame} viewBound=${this.view()?.isBound ?? false}`,
      );
    });
  }

  private clearProbe(): void {
    this.probe?.();
    this.probe = null;
  }

  /** One address is good for some minutes. When it has run out the room gets a new one, in case the line is lost. */
  private scheduleLease(): void {
    this.lease?.();
    const { url } = this;
    const expiry = pullUrlExpiry(url);
    if (expiry === null) return;
    const expire = () => {
      if (url !== this.url) return;
      Log.i('[LiveService] 拉流地址凭证已到期');
      this.tellRecovering();
    };
    if (expiry <= clock.now()) expire();
    else this.lease = clock.after(expiry - clock.now(), expire);
  }
}

function codeOf(event: JsonObject): number {
  return Number(event.errCode ?? event.code) || 0;
}
