import { nextFrame } from '@/core/async/after-frame';
import { type Cancel, clock } from '@/core/async/clock';
import { deferred } from '@/core/async/deferred';
import { SerialQueue } from '@/core/async/serial-queue';
import { sleep } from '@/core/async/sleep';
import { TimeOutError, withTimeOut } from '@/core/async/time-out';
import { isJsonObject, type JsonObject } from '@/core/json/json-object';
import { Log } from '@/core/log/log';
import { nativeViewsChannel } from '@/host/channels/native-views';
import type { HostBridge } from '@/host/host-bridge';
import { AudiencePullNews } from './audience-pull-lifecycle';
import { failed, type LiveMediaResult, succeeded, superseded } from './live-media-result';
import { isSameSource } from './live-playback-source';
import { act, LiveServicePlayerContinuity } from './live-service-player-continuity';
import { codeOf, codeText, failureText, logFailure, SUCCESS } from './native-code';
import { pullUrlExpiry } from './pull-url-expiry';
import { RecoveryConfirmation } from './recovery-confirmation';
import { V2TXLivePlayer, type V2TXLivePlayerListenerType } from './v2-tx-live-player';

const MOST_CALL_MS = 2000;
const MOST_START_MS = 8000;
const FIRST_PICTURE_MS = 8000;
const NEXT_PICTURE_MS = 4000;
/** The view has its final size only some moments after the stream began. */
const BIND_AGAIN_MS = 80;
const CACHE_SECONDS = 1;
const weakNetworkCodes: readonly number[] = [2202, 4210];
const recoverableCodes: readonly number[] = [-12, -16];

/**
 * The viewer's side: one stream in one view. It keeps the last picture while a stream is changed or comes back, notices
 * when nothing moves any more, and tells how the pull is doing. What to do about it is decided by the room.
 */
export class LiveServicePlayer {
  readonly news = new AudiencePullNews();
  readonly continuity = new LiveServicePlayerContinuity(() => this.player);
  private player: V2TXLivePlayer | null = null;
  private creation: Promise<V2TXLivePlayer> | null = null;
  private retirement: Promise<void> | null = null;
  private readonly operations = new SerialQueue();
  private readonly binds = new SerialQueue();

  /** Raised by every start, stop and suspension: a step of an earlier one gives up. */
  private request = 0;
  /** Ends with the request: whoever leaves doesn't wait for a stream that still begins. */
  private overtaken = deferred<LiveMediaResult>();
  private requestedUrl = '';
  private playingUrl = '';
  private sessions = 0;
  /** Null while nothing is pulled. */
  private session: number | null = null;
  private pendingStart: {
    player: V2TXLivePlayer;
    session: number | null;
    end: Promise<LiveMediaResult>;
  } | null = null;

  private viewId: number | null = null;
  private isViewBound = false;
  private viewGeneration = 0;

  private isStarted = false;
  private hasFirstFrame = false;
  private isSuspended = false;
  private hasError = false;
  private needsEdgeRestart = false;
  private isTerminated = false;
  /** The old picture stands until the stream has moved for a while. */
  private isRecovering = false;
  /** The old picture is lost: the cover stands in until the stream has moved for a while. */
  private isCovered = false;
  private hasEarlyProgress = false;

  private probe: Cancel | null = null;
  private lease: Cancel | null = null;
  private readonly confirmation = new RecoveryConfirmation();

  constructor(private readonly bridge: HostBridge) {}

  /** Joins a pull of the same stream that runs. `fromEdge`: begins anew at the newest picture, whatever runs. */
  start(url: string, fromEdge = false): Promise<LiveMediaResult> {
    const request = this.overtake();
    const wasSuspended = this.isSuspended;
    this.isSuspended = false;
    this.requestedUrl = url.trim();
    return this.operations.add(async () => {
      if (!this.isCurrent(request)) return superseded;
      if (!this.requestedUrl) return failed('拉流地址为空');
      try {
        return await this.startPull(request, fromEdge, wasSuspended);
      } catch (error) {
        logFailure('[LiveService] startAudiencePull 异常', error);
        return failed(failureText(error));
      }
    });
  }

  stop(): Promise<LiveMediaResult> {
    this.overtake();
    this.requestedUrl = '';
    this.isSuspended = false;
    this.endSession();
    const { viewId, viewGeneration } = this;
    return this.operations.add(async () => {
      this.playingUrl = '';
      this.resetProgress();
      this.leaveRecovery();
      // A view that came since belongs to the next stream.
      if (viewGeneration === this.viewGeneration) this.isViewBound = false;
      if (this.player) {
        await this.continuity.clear(this.player, '清理画面');
        await this.retire(this.player);
      } else {
        await this.retirement;
        this.continuity.forget();
        if (viewId !== null) await act('清理已退休画面', () => this.clearView(viewId));
      }
      return succeeded;
    });
  }

  /** Nothing is pulled any more, and the last picture stays. */
  suspendPreservingFrame(): Promise<LiveMediaResult> {
    if (this.isSuspended) return this.operations.add(() => succeeded);
    this.overtake();
    this.isSuspended = true;
    this.endSession();
    return this.operations.add(async () => {
      await this.stopKeepingSurface();
      this.needsEdgeRestart = true;
      this.enterRecovery();
      return succeeded;
    });
  }

  /** A renewed address of the same stream; another stream's is refused. Nothing is interrupted. */
  updateCredential(url: string): boolean {
    const renewed = url.trim();
    if (!this.requestedUrl || !isSameSource(this.requestedUrl, renewed)) return false;
    this.requestedUrl = renewed;
    if (this.playingUrl && this.playingUrl !== renewed && isSameSource(this.playingUrl, renewed)) {
      this.playingUrl = renewed;
      // One that is new and has run out already speaks of this phone's clock, not of the stream.
      if ((pullUrlExpiry(renewed) ?? Number.POSITIVE_INFINITY) > clock.now()) this.scheduleLease();
    }
    return true;
  }

  bindSurface(viewId: number): Promise<void> {
    this.viewId = viewId;
    this.isViewBound = false;
    const generation = ++this.viewGeneration;
    return this.binds.add(async () => {
      if (generation !== this.viewGeneration) return;
      try {
        const player = await this.ensurePlayer();
        await this.attachView(player);
      } catch (error) {
        logFailure(`[LiveService] 拉流视图绑定失败 viewId=${viewId}`, error);
        this.notifyRecovering();
      }
    });
  }

  unbindSurface(viewId: number): void {
    if (viewId !== this.viewId)
      return Log.i(
        `[LiveService] 拉流忽略旧 surface 解绑 disposeViewId=${viewId} currentViewId=${this.viewId}`,
      );
    this.viewGeneration++;
    this.viewId = null;
    this.isViewBound = false;
  }

  async setPictureInPictureEnabled(enable: boolean): Promise<LiveMediaResult> {
    if (!this.player) return failed('观众拉流播放器未就绪');
    try {
      const code = await this.player.enablePictureInPicture(enable);
      return code === SUCCESS ? succeeded : failed(`enablePictureInPicture 失败 code=${code}`);
    } catch (error) {
      return failed(failureText(error));
    }
  }

  private overtake(): number {
    this.overtaken.resolve(superseded);
    this.overtaken = deferred();
    return ++this.request;
  }

  private isCurrent(request: number): boolean {
    return request === this.request;
  }

  private async startPull(
    request: number,
    fromEdge: boolean,
    wasSuspended: boolean,
  ): Promise<LiveMediaResult> {
    const player = await this.ensurePlayer();
    if (!this.isCurrent(request)) return superseded;
    const isPlaying = this.playingUrl !== '';
    const isNewSource = isPlaying && !isSameSource(this.playingUrl, this.requestedUrl);
    const isRestart = isPlaying && !isNewSource && (fromEdge || wasSuspended || this.needsEdgeRestart);
    if (isPlaying && !isNewSource && !isRestart && this.isStarted && this.session !== null) {
      this.updateCredential(this.requestedUrl);
      return this.startedResult();
    }

    if (isNewSource) await this.continuity.clear(player, '清理画面');
    else if (isRestart) {
      this.enterRecovery();
      const isHeld = await this.continuity.freeze();
      if (!isHeld || this.continuity.isStuck) {
        if (isHeld || this.continuity.failures > 1) await this.rebuild(player);
        return failed('画面保护尚未就绪，保留当前画面等待恢复');
      }
    }
    if (!this.isCurrent(request)) return superseded;
    if (isNewSource || isRestart) {
      this.endSession();
      if (this.isStarted || (this.isViewBound && !wasSuspended)) await this.stopKeepingSurface();
      if (isNewSource) {
        this.leaveRecovery();
        await this.continuity.startAfresh(player);
      }
      await this.setCachePolicy(player);
      if (!this.isCurrent(request)) return superseded;
    }

    this.clearProbe();
    this.isTerminated = false;
    this.hasError = false;
    this.playingUrl = this.requestedUrl;
    if (isNewSource || isRestart || this.session === null) this.beginSession();
    this.scheduleLease();
    this.armProbe();
    await this.binds.idle();
    // After the native player has changed: whoever shows the view doesn't bind it again.
    if (this.viewId !== null && !this.isViewBound) await this.bindSurface(this.viewId);
    if (!this.isCurrent(request)) return superseded;
    return this.isViewBound ? Promise.race([this.tryStart(), this.overtaken.promise]) : this.startedResult();
  }

  private startedResult(): LiveMediaResult {
    const { session, viewId } = this;
    return { ...succeeded, ...(session !== null && { sessionId: session }), playerHandle: viewId };
  }

  /** Begins to play as soon as there are a player, an address and a view. A second caller joins the first. */
  private async tryStart(): Promise<LiveMediaResult> {
    const { player, session, playingUrl, pendingStart } = this;
    if (this.isStarted) return this.startedResult();
    // Without a session the address is still that of the stream before.
    const isReady = session !== null && playingUrl && this.isViewBound && !this.isSuspended;
    if (!player || !isReady) return superseded;
    if (pendingStart?.player === player && pendingStart.session === session) return pendingStart.end;
    const end = this.play(player, session, playingUrl);
    const started = { player, session, end };
    this.pendingStart = started;
    const result = await end;
    if (this.pendingStart === started) this.pendingStart = null;
    return result;
  }

  private async play(player: V2TXLivePlayer, session: number | null, url: string): Promise<LiveMediaResult> {
    const isCurrent = () => player === this.player && session === this.session;
    try {
      const code = await withTimeOut(player.startLivePlay(url), MOST_START_MS);
      if (!isCurrent()) return superseded;
      if (code !== SUCCESS) {
        Log.w(`[LiveService] startLivePlay 失败: ${codeText(code)}`);
        this.clearProbe();
        this.notifyRecovering(code);
        return failed(`startLivePlay 失败: ${codeText(code)}`);
      }
    } catch (error) {
      logFailure('[LiveService] startLivePlay 异常', error);
      if (!isCurrent()) return superseded;
      this.notifyRecovering();
      await this.retire(player);
      return failed(failureText(error));
    }
    this.isStarted = true;
    this.hasError = false;
    this.needsEdgeRestart = false;
    this.hasFirstFrame = false;
    this.clearProbe();
    if (!this.isRecovering && this.hasEarlyProgress) this.notifyPlaying();
    this.hasEarlyProgress = false;
    this.armProbe();
    return this.startedResult();
  }

  private async attachView(player: V2TXLivePlayer): Promise<void> {
    const { viewId, viewGeneration } = this;
    if (viewId === null) return;
    const isCurrent = () => player === this.player && viewGeneration === this.viewGeneration;
    const code = await withTimeOut(player.setRenderViewID(viewId), MOST_CALL_MS);
    if (!isCurrent()) return;
    if (code !== SUCCESS) {
      Log.w(`[LiveService] 拉流视图绑定失败 viewId=${viewId} code=${code}`);
      return this.notifyRecovering();
    }
    this.isViewBound = true;
    void this.playInView(player, viewId, isCurrent);
  }

  private async playInView(player: V2TXLivePlayer, viewId: number, isCurrent: () => boolean): Promise<void> {
    await nextFrame();
    if (!isCurrent()) return;
    const { success } = await this.tryStart();
    if (!success || !this.isStarted) return;
    await sleep(BIND_AGAIN_MS);
    if (!isCurrent()) return;
    const code = await withTimeOut(player.setRenderViewID(viewId), MOST_CALL_MS).catch(() => -1);
    if (code === SUCCESS || !isCurrent()) return;
    Log.w(`[LiveService] 拉流布局后补绑 setRenderViewID: ${codeText(code)}`);
    this.isViewBound = false;
    this.notifyRecovering();
  }

  private async ensurePlayer(): Promise<V2TXLivePlayer> {
    await this.retirement;
    if (this.player) return this.player;
    this.creation ??= this.create().finally(() => {
      this.creation = null;
    });
    return this.creation;
  }

  private async create(): Promise<V2TXLivePlayer> {
    const creating = V2TXLivePlayer.create(this.bridge);
    const player = await withTimeOut(creating, MOST_CALL_MS).catch((error) => {
      if (error instanceof TimeOutError) creating.then((late) => late.destroy()).catch(() => {});
      throw error;
    });
    const { isSilenced } = this.continuity;
    await this.continuity.inherit(player, this.continuity.isFreezing || this.isRecovering);
    await this.setCachePolicy(player);
    await withTimeOut(player.setRenderFillMode(), MOST_CALL_MS).catch((error) =>
      Log.w(`[LiveService] setRenderFillMode ${failureText(error)}`),
    );
    player.addListener(this.hear);
    this.player = player;
    // What was asked for while there was no player.
    if (isSilenced !== this.continuity.isSilenced) void this.continuity.silence(!isSilenced);
    return player;
  }

  private async setCachePolicy(player: V2TXLivePlayer): Promise<void> {
    const setting = withTimeOut(player.setCacheParams(CACHE_SECONDS, CACHE_SECONDS), MOST_CALL_MS);
    const code = await setting.catch(() => -1);
    if (code !== SUCCESS)
      Log.w(`[LiveService] 观众自适应缓存配置失败 ${codeText(code)}，继续使用 SDK 当前策略`);
  }

  /** No other player is made before this one has ended. */
  private async retire(player: V2TXLivePlayer): Promise<void> {
    if (player !== this.player) return;
    this.player = null;
    this.endSession();
    this.isViewBound = false;
    this.viewGeneration++;
    this.isStarted = false;
    this.hasFirstFrame = false;
    this.pendingStart = null;
    player.removeListener(this.hear);
    const retirement = this.end(player).finally(() => {
      if (this.retirement === retirement) this.retirement = null;
    });
    this.retirement = retirement;
    await retirement;
  }

  private async end(player: V2TXLivePlayer): Promise<void> {
    try {
      const code = await withTimeOut(player.stopPlay(), MOST_CALL_MS);
      if (code !== SUCCESS) Log.w(`[LiveService] stopPlay code=${code}`);
    } catch (error) {
      if (error instanceof TimeOutError) Log.w('[LiveService] stopPlay 超过 2s，退休旧播放器');
      else logFailure('[LiveService] 退休播放器停止异常', error);
    } finally {
      player.destroy();
    }
  }

  /** The picture can't be held: the cover takes its place, and a new player the old one's. */
  private async rebuild(player: V2TXLivePlayer): Promise<void> {
    this.endSession();
    this.isCovered = true;
    this.isRecovering = true;
    this.continuity.setAvailable(false);
    Log.w('[LiveService] 连续捕获失败，切换封面保护后重建播放器');
    await nextFrame();
    await this.continuity.clear(player, '清理失效捕获');
    await this.retire(player);
    this.continuity.failures = 0;
  }

  private async stopKeepingSurface(): Promise<void> {
    const { player } = this;
    if (!player) return;
    await this.continuity.freeze();
    this.clearTimers();
    this.resetProgress();
    try {
      const code = await withTimeOut(player.stopPlay(), MOST_CALL_MS);
      if (code !== SUCCESS) Log.w(`[LiveService] 切流前 stopPlay code=${code}`);
    } catch (error) {
      Log.w(`[LiveService] 切流前 stopPlay 超过 2s，放弃等待 ${failureText(error)}`);
    }
  }

  private async clearView(viewId: number): Promise<number> {
    try {
      return await codeOf(this.bridge.invoke(nativeViewsChannel, 'clearVideoFrame', { viewId }), -6);
    } catch {
      // A host without this call leaves nothing behind in its views.
      return SUCCESS;
    }
  }

  private readonly hear = (type: V2TXLivePlayerListenerType, params: unknown): void => {
    if (this.isSuspended || this.session === null) return;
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
        return this.heedWarning(codeOfEvent(event));
      case 'onError':
        return this.heedError(codeOfEvent(event));
    }
  };

  private judge(event: JsonObject): void {
    const [netSpeed, videoBitrate, fps] = ['netSpeed', 'videoBitrate', 'fps'].map(
      (key) => Number(event[key]) || 0,
    ) as [number, number, number];
    const isFromNetwork = netSpeed >= 1 && videoBitrate >= 1;
    if (this.isRecovering && !isFromNetwork) this.confirmation.clear();
    if (videoBitrate > 0 || fps >= 1) this.progress(isFromNetwork);
  }

  private heedWarning(code: number): void {
    if (!weakNetworkCodes.includes(code)) return;
    Log.i(`[LiveService] 观众拉流收到弱网警告，等待视频进展 code=${code}`);
    this.armProbe();
  }

  private heedError(code: number): void {
    this.hasEarlyProgress = false;
    if (!this.isStarted || this.isTerminated) return;
    this.hasError = true;
    this.confirmation.clear();
    void this.continuity.freeze();
    if (recoverableCodes.includes(code)) {
      this.markEdgeRestart();
      Log.w(`[LiveService] 观众拉流收到可恢复网络错误 code=${code}`);
      this.notifyRecovering(code);
    } else {
      Log.w(`[LiveService] 观众拉流收到 onError，触发状态兜底切换 code=${code}`);
      this.terminate(code);
    }
  }

  private progress(isFromNetwork: boolean): void {
    // In a view that the host hasn't taken nobody sees it.
    const isSeen = this.viewId === null || this.isViewBound;
    if (this.isSuspended || this.hasError || !isSeen) return;
    if (!this.isStarted) {
      this.hasEarlyProgress = true;
      this.clearProbe();
    } else if (!this.isRecovering) {
      this.clearProbe();
      this.notifyPlaying();
      this.armProbe();
    } else if (isFromNetwork) {
      this.clearProbe();
      this.armProbe();
      if (!this.confirmation.confirm()) return;
      this.isRecovering = false;
      this.notifyPlaying();
    }
  }

  private enterRecovery(): void {
    this.isRecovering = this.continuity.hasFrame || this.isCovered;
  }

  private leaveRecovery(): void {
    this.confirmation.clear();
    this.isRecovering = false;
    this.isCovered = false;
  }

  private markEdgeRestart(): void {
    if (!this.isStarted) return;
    this.needsEdgeRestart = true;
    this.enterRecovery();
    this.confirmation.clear();
    void this.continuity.freeze();
  }

  private armProbe(): void {
    if (this.session === null || this.isTerminated || this.probe) return;
    const { session } = this;
    this.probe = clock.after(this.hasFirstFrame ? NEXT_PICTURE_MS : FIRST_PICTURE_MS, () => {
      this.probe = null;
      if (session !== this.session) return;
      this.markEdgeRestart();
      this.notifyRecovering();
      Log.w(
        `[LiveService] 观众视频进展超时 epoch=${session} firstFrame=${this.hasFirstFrame} viewBound=${this.isViewBound}`,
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
    this.lease = null;
    const url = this.playingUrl;
    const expiry = pullUrlExpiry(url);
    if (expiry === null) return;
    const expire = () => {
      this.lease = null;
      if (url !== this.playingUrl) return;
      Log.i('[LiveService] 拉流地址凭证已到期');
      this.notifyRecovering();
    };
    if (expiry <= clock.now()) expire();
    else this.lease = clock.after(expiry - clock.now(), expire);
  }

  private beginSession(): void {
    this.session = ++this.sessions;
    this.news.begin();
    this.resetProgress();
  }

  private endSession(): void {
    this.session = null;
    this.clearTimers();
  }

  private clearTimers(): void {
    this.clearProbe();
    this.confirmation.clear();
    this.lease?.();
    this.lease = null;
  }

  private resetProgress(): void {
    this.isStarted = false;
    this.hasFirstFrame = false;
    this.hasEarlyProgress = false;
    this.needsEdgeRestart = false;
  }

  private notifyPlaying(): void {
    if (!this.isStarted || this.isTerminated) return;
    this.hasFirstFrame = true;
    this.needsEdgeRestart = false;
    if (this.continuity.isFreezing) void this.showAgain();
    else this.showPlaying();
  }

  private async showAgain(): Promise<void> {
    const { session } = this;
    const isWanted = () =>
      session === this.session && !this.isSuspended && !this.hasError && !this.isRecovering;
    const isMoving = await this.continuity.release(isWanted);
    if (!isWanted()) return;
    if (isMoving) this.showPlaying();
    else if (this.continuity.isStuck) this.notifyRecovering();
  }

  private showPlaying(): void {
    this.isCovered = false;
    this.continuity.setAvailable(true);
    this.news.tell('playing', null);
  }

  private notifyRecovering(code: number | null = null): void {
    if (this.session !== null && !this.isTerminated) this.news.tell('recovering', code);
  }

  private terminate(code: number): void {
    this.isTerminated = true;
    this.clearProbe();
    this.news.tell('terminated', code);
  }
}

function codeOfEvent(event: JsonObject): number {
  return Number(event.errCode ?? event.code) || 0;
}
