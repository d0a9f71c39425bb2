/*
 * Turns requests made by token into calls to native players, and their events into states for the
 * listeners. Each living token has a record with its state, its last request and, while a view
 * exists, a session with the player; the request outlives the session, so a film can be asked for
 * before its player comes or move on to the next one. Newer operations raise `operation` and new
 * starts raise `serial`; slow steps compare these after waiting and give way when they are late.
 * Leaving the app rests films without changing what the viewer wanted.
 */
import { EventStream } from '@/core/async/event-stream';
import type { JsonObject } from '@/core/json/json-object';
import { type AppLifecycleState, appLifecycleProvider } from '@/core/lifecycle/app-lifecycle';
import { Log } from '@/core/log/log';
import { provide } from '@/core/state/provider';
import { vodSdkChannel } from '@/host/channels/vod-sdk';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import { type ScreenAwake, screenAwakeProvider } from '@/shared/device/screen-awake';
import { failureText } from '../live/native-code';
import { meaningOf } from './vod-event-meaning';
import {
  addSubtitles,
  attempt,
  bindView,
  configure,
  disposeNative,
  leaveView,
  selectSubtitles,
} from './vod-native-steps';
import type { VodPlaySource, VodPreloadRequest } from './vod-play-source';
import {
  changes,
  initialState,
  isInterrupted,
  type StateChange,
  type VodPlaybackState,
  type VodViewToken,
} from './vod-playback-state';
import type { VodPlayerController } from './vod-player-controller';
import { automaticQuality, readQualities } from './vod-quality-option';
import { VodRecoveryPlaybackConfirmation } from './vod-recovery-playback-confirmation';
import { checkSource } from './vod-source-check';
import {
  failed,
  newViewing,
  succeeded,
  type VodNativeSession,
  type VodOperationResult,
  type VodPlaybackRestartMode,
  type VodRequest,
  type VodViewing,
} from './vod-viewing';

const CACHE_FOLDER = 'morvanevo_vod_cache';
const MOST_CACHE_MB = 500;
const QUIET_LOG = 5;
const PRELOAD_MB = 3;

/** Plays encrypted films, several at once: each player on the screen has a token, a state and a life of its own. */
export class VodService {
  /**
   * One stream for all tokens; each state carries its token, by which `listen` filters.
   */
  private readonly states = new EventStream<VodPlaybackState>();
  /**
   * Being in this map is what makes a token alive: operations look here first, and disposal
   * removes the entry before its slow steps.
   */
  private readonly viewings = new Map<VodViewToken, VodViewing>();
  private ready: Promise<void> | null = null;
  private count = 0;
  /** The app is away: all films rest, and what is to play begins when it is back. */
  private isAway = false;

  constructor(
    private readonly bridge: HostBridge,
    private readonly screen: ScreenAwake,
  ) {}

  /** Ends when the SDK is set up. */
  init(): Promise<void> {
    // The promise itself is kept, so films that ask at the same time wait for one common set-up.
    this.ready ??= this.configureSdk();
    return this.ready;
  }

  createViewController(): VodViewToken {
    const token = { name: `VodViewToken#${++this.count}` };
    const viewing = newViewing(token);
    this.viewings.set(token, viewing);
    Log.d(`[VodService] createViewController token=${token.name}`);
    // Told before the caller has the token, so someone who listens by token misses this first
    // state and gets it from `stateOf`.
    this.states.emit(viewing.state);
    return token;
  }

  async disposeViewController(token: VodViewToken): Promise<void> {
    const viewing = this.viewings.get(token);
    if (!viewing) return;
    Log.d(
      `[VodService] disposeViewController token=${token.name} hasSession=${viewing.session !== null} hasPending=${viewing.isPending}`,
    );
    // Makes running operations late first, so that none of them goes on to use the player that is
    // being given up.
    this.begin(viewing, 'dispose');
    // From here on `change` does nothing, so the screen hold has to be given back directly below.
    viewing.isDisposed = true;
    this.viewings.delete(token);
    this.keepAwake(viewing, false, 'dispose');
    await this.release(viewing, 'dispose');
  }

  /** The state that stands now; of a token that has gone, the first one. */
  stateOf(token: VodViewToken): VodPlaybackState {
    return this.viewings.get(token)?.state ?? initialState(token);
  }

  /** Tells each new state, of one token or of all, until the answered function is called. */
  listen(tell: (state: VodPlaybackState) => void, token: VodViewToken | null = null): () => void {
    return this.states.listen((state) => {
      if (!token || state.token === token) tell(state);
    });
  }

  /** `startPosition` in milliseconds. Without a player yet it begins as soon as there is one. */
  play(
    token: VodViewToken,
    source: VodPlaySource,
    startPosition = 0,
    isVisible = true,
  ): Promise<VodOperationResult> {
    return this.act(token, (viewing) => {
      // Taken before anything is awaited. With three calls in a row the numbers might be 1, 2 and
      // 3, and the first two starts find 3 after their first wait and give way.
      const operation = this.begin(viewing, 'play');
      return this.start(viewing, { source, startPosition, isVisible, mode: 'terminal' }, operation);
    });
  }

  /** After a fault of the network: goes on at this position, with the last picture in sight until then. */
  recoverPlayback(
    token: VodViewToken,
    source: VodPlaySource,
    startPosition: number,
  ): Promise<VodOperationResult> {
    return this.act(token, (viewing) => {
      // A second call shares the running recovery; its own source and position are not used.
      if (viewing.recovery) return viewing.recovery;
      if (!isInterrupted(viewing.state)) return failed('点播会话未处于可恢复网络中断');
      if (!viewing.session) return failed('点播播放器原生会话未就绪');
      const operation = this.begin(viewing, 'recoverPlayback');
      const isVisible = viewing.request?.isVisible ?? true;
      const request: VodRequest = { source, startPosition, isVisible, mode: 'preserveFrame' };
      const recovery = this.start(viewing, request, operation).finally(() => {
        // By now a newer operation may have cleared the field and another recovery may stand
        // there; that one must stay.
        if (viewing.recovery === recovery) viewing.recovery = null;
      });
      viewing.recovery = recovery;
      return recovery;
    });
  }

  async preload({ source: given, preferredResolution }: VodPreloadRequest): Promise<VodOperationResult> {
    await this.init();
    // A refused source comes back as the text that says why, an accepted one as an object.
    const source = checkSource(given, 'preload');
    if (typeof source === 'string') {
      Log.w(`[VodService] ${source}`);
      return failed(source);
    }
    const { appId, fileId, psign } = source;
    try {
      const file = { appId, fileId, psign, sizeMB: PRELOAD_MB, preferredResolution };
      await this.bridge.invoke(vodSdkChannel, 'startPreload', file);
      Log.i(
        `[VodService] 预下载任务已发起 appId=${appId} fileId=${fileId} psign=${shown(psign)} sizeMB=${PRELOAD_MB.toFixed(1)} preferredResolution=${preferredResolution}`,
      );
      return succeeded;
    } catch (error) {
      Log.w(`[VodService] 预下载任务发起失败 appId=${appId} fileId=${fileId} ${failureText(error)}`);
      return failed(failureText(error));
    }
  }

  pause(token: VodViewToken, isVisible = true): Promise<VodOperationResult> {
    return this.act(token, (viewing) => {
      // Marks the pause as wanted by the viewer. `rest` alone, as used when the app goes away,
      // leaves this flag as it is, and so the film can go on later.
      viewing.isHeld = true;
      return this.rest(viewing, isVisible);
    });
  }

  private async rest(viewing: VodViewing, isVisible = true): Promise<VodOperationResult> {
    // Read first, because the change below ends the interrupted phase.
    const wasInterrupted = isInterrupted(viewing.state);
    this.begin(viewing, 'pause');
    // An interrupted film gives up its recovery when it is paused; with `terminal` its next start
    // is an ordinary one.
    if (viewing.request)
      viewing.request = { ...viewing.request, isVisible, ...(wasInterrupted && { mode: 'terminal' }) };
    this.change(viewing, {
      ...(wasInterrupted && changes.recoveryCancelled),
      isPlaying: false,
      isBuffering: false,
    });
    // Its player may be on its way into the view.
    if (isVisible) viewing.isPending = false;
    // Without a player the pause is just noted, and it fails if no film was asked for either.
    if (viewing.session) return attempt('pause 失败', () => viewing.session?.native.pause());
    if (!viewing.request) return failed('点播播放器未初始化');
    Log.d(
      `[VodService] pause 请求已登记，无原生 controller token=${viewing.token.name} visiblePlayback=${isVisible}`,
    );
    viewing.isPending = false;
    return succeeded;
  }

  /**
   * Goes by what is there. While the app is away just the wish is noted; a film the player doesn't
   * have yet, or whose line broke, starts anew at its place; a loaded one is simply resumed; and
   * without a player the request waits for the attach.
   */
  resume(token: VodViewToken, isVisible = true): Promise<VodOperationResult> {
    return this.act(token, async (viewing) => {
      const operation = this.begin(viewing, 'resume');
      if (viewing.request) viewing.request = { ...viewing.request, isVisible, mode: 'terminal' };
      const { session, request } = viewing;
      // Cleared before the check of the app, so that `followLifecycle` finds the film among those
      // to play when the app is back.
      viewing.isHeld = false;
      if (this.isAway && request) return succeeded;
      // It was paused before its player knew the film, so there is nothing yet to go on with.
      if (session?.isBroken) this.keepPlace(viewing);
      // `request` was read before `keepPlace` stored the new position, so the place comes from
      // `viewing`. A seek still waiting wins: with 30,000 noted and a request at 12,500 the film
      // starts at 30,000.
      if (session && (!session.hasFilm || session.isBroken) && request)
        return this.start(viewing, { ...request, startPosition: placeOf(viewing) }, operation);
      if (session) {
        const result = await attempt('resume 失败', () => session.native.resume());
        // A pause that came while the player answered must not be overwritten with `isPlaying:
        // true`.
        if (!result.success || operation !== viewing.operation) return result;
        await this.seekPending(viewing, session, 'resume');
        this.change(viewing, { ...changes.recovered, isPlaying: true });
        return result;
      }
      if (!request) return failed('点播播放器未初始化');
      Log.d(
        `[VodService] resume 请求已登记，等待原生 controller attach 后恢复播放 token=${token.name} fileId=${request.source.fileId} psign=${shown(request.source.psign)}`,
      );
      // Lets `replay` begin this film as soon as a player is attached.
      viewing.isPending = true;
      this.change(viewing, { isPlaying: true, isBuffering: true });
      return succeeded;
    });
  }

  stop(token: VodViewToken): Promise<VodOperationResult> {
    return this.act(token, async (viewing) => {
      const operation = this.begin(viewing, 'stop');
      // Without a request neither the return of the app nor a new player can bring the film back.
      viewing.request = null;
      viewing.isPending = false;
      viewing.pendingSeek = null;
      viewing.state = initialState(token);
      // The empty change tells listeners of the fresh state and decides anew whether the screen
      // stays awake.
      this.change(viewing, {});
      const { session } = viewing;
      if (!session) {
        Log.d(`[VodService] stop 跳过，无原生会话 token=${token.name}`);
        return succeeded;
      }
      Log.d(`[VodService] stop 开始 token=${token.name} native=${session.native.tag}`);
      // Set before the wait, so that late events of this film are ignored and a release doesn't
      // store its position.
      session.hasFilm = false;
      session.subtitles = [];
      await this.stopNative(viewing, session, 'terminal', 'stop', operation);
      return succeeded;
    });
  }

  /** In milliseconds. */
  seekTo(token: VodViewToken, position: number): Promise<VodOperationResult> {
    return this.act(token, async (viewing) => {
      const { session } = viewing;
      if (!session) {
        if (!viewing.request) return failed('点播播放器未初始化');
        Log.d(
          `[VodService] seek 请求已登记，等待原生 controller attach 后执行 token=${token.name} position=${position}ms`,
        );
        // A later seek replaces an earlier one, and the next start takes this position instead of
        // the one in the request.
        viewing.pendingSeek = position;
        return succeeded;
      }
      viewing.pendingSeek = null;
      const result = await attempt('seek 失败', () => session.native.seek(position));
      // A film that had ended counts as unfinished again; otherwise `keepPlace` would store 0
      // instead of this position.
      if (result.success) this.change(viewing, { position, isCompleted: false });
      return result;
    });
  }

  setPlaybackRate(token: VodViewToken, rate: number): Promise<VodOperationResult> {
    return this.act(token, async (viewing) => {
      // Written this way round, the check also catches NaN. Such a rate is ignored, yet answered
      // with success.
      if (!(rate > 0)) return succeeded;
      // Kept with the token and not with the player, so that the next player and the next film get
      // it too.
      viewing.rate = rate;
      return viewing.session
        ? attempt('setRate 失败', () => viewing.session?.native.setRate(rate))
        : succeeded;
    });
  }

  refreshQualities(token: VodViewToken): Promise<VodOperationResult> {
    return this.act(token, async (viewing) => {
      const { session } = viewing;
      if (!session) return failed('点播播放器未初始化');
      const { serial } = session;
      // Noted before the player is asked, so that another first picture of the same film doesn't
      // cause a second reading.
      session.qualitiesReadFor = serial;
      this.change(viewing, { isLoadingQualities: true });
      try {
        const qualities = readQualities(await session.native.getSupportedBitrates());
        const currentQualityIndex = await session.native.getBitrateIndex();
        // Another film or player may have come while both answers were awaited; its state must not
        // get this list.
        if (!this.isNow(viewing, session, serial, 'afterRefreshQualities')) return succeeded;
        this.change(viewing, { qualities, currentQualityIndex, ...noQualityWork });
        Log.d(
          `[VodService] 清晰度列表刷新完成 token=${token.name} serial=${serial} count=${qualities.length}`,
        );
        return succeeded;
      } catch (error) {
        // If the list can't be read, just the automatic choice remains, and the loading flags are
        // cleared.
        const none = { qualities: [automaticQuality], currentQualityIndex: automaticQuality.index };
        if (this.isNow(viewing, session, serial, 'afterRefreshQualities'))
          this.change(viewing, { ...none, ...noQualityWork });
        return failed(failureText(error));
      }
    });
  }

  setQualityIndex(token: VodViewToken, index: number): Promise<VodOperationResult> {
    return this.act(token, async (viewing) => {
      const { session, state } = viewing;
      if (!session) return failed('点播播放器未初始化');
      // While a switch is running the state still shows the old index. Someone at 0 who chose 2
      // and then goes back to 0 must reach the player, so the short cut is closed then.
      if (!state.isSwitchingQuality && state.currentQualityIndex === index) return succeeded;
      const { serial } = session;
      this.change(viewing, { isSwitchingQuality: true });
      let now = index;
      const result = await attempt('清晰度切换失败', async () => {
        await session.native.setBitrateIndex(index);
        // Asks the player what it really took. The answer enters the state just when the list has
        // that index; otherwise the old one stands.
        now = await session.native.getBitrateIndex();
      });
      if (!this.isNow(viewing, session, serial, 'afterSetQualityIndex')) return succeeded;
      const isKnown = viewing.state.qualities.some((quality) => quality.index === now);
      this.change(viewing, {
        ...noQualityWork,
        ...(result.success && isKnown && { currentQualityIndex: now }),
      });
      if (result.success)
        Log.d(`[VodService] 清晰度切换完成 token=${token.name} serial=${serial} index=${now}`);
      return result;
    });
  }

  /** A view has a player for this token: what was asked for until now begins. */
  async attachNativeController(
    token: VodViewToken,
    native: VodPlayerController,
    viewId: number,
  ): Promise<void> {
    const viewing = this.viewings.get(token);
    if (!viewing) return disposeNative(native, 'attachAfterDispose');
    // The same player in another view: just the view is bound anew, and the film isn't started
    // again.
    if (viewing.session?.native === native) {
      viewing.session.viewId = viewId;
      await bindView(viewing.session, 'reattach');
      return;
    }
    await this.release(viewing, 'replace');
    // Checked again, as the token or the player may have gone while the old player was being
    // released.
    if (viewing.isDisposed || native.isDisposed) return disposeNative(native, 'attachAfterDispose');
    const session: VodNativeSession = {
      native,
      viewId,
      serial: 0,
      qualitiesReadFor: 0,
      hasFilm: false,
      isUsed: false,
      isBroken: false,
      subtitles: [],
      hasSubtitles: false,
      stopHearing: [
        native.events.listen((event) => this.hear(viewing, session, event)),
        native.netStatus.listen((status) => this.readSize(viewing, session, status)),
      ],
    };
    // Stands before the view is bound, so that a pause or stop during that wait finds the player.
    viewing.session = session;
    await bindView(session, 'attach');
    if (viewing.rate !== 1) await attempt('setRate 失败', () => native.setRate(viewing.rate));
    await this.replay(viewing);
  }

  async detachNativeController(token: VodViewToken): Promise<void> {
    const viewing = this.viewings.get(token);
    if (!viewing?.session) return Log.d(`[VodService] detachNativeController 无绑定会话 token=${token.name}`);
    // The player is stopped but not disposed of, because whoever detaches it may still have a use
    // for it.
    await this.release(viewing, 'detach', false);
  }

  /** The view of this player goes. Another one may have taken its place already. */
  async releaseNativeController(token: VodViewToken, native: VodPlayerController): Promise<void> {
    const viewing = this.viewings.get(token);
    // Compared by identity: the view that goes late must dispose of its own player and leave the
    // session of its successor alone.
    if (viewing?.session?.native === native) await this.release(viewing, 'release');
    else await disposeNative(native, viewing?.session ? 'releaseStaleNative' : 'releaseNativeWithoutSession');
  }

  /** Films rest while the app is away, and those that played go on when it is back. */
  followLifecycle(state: AppLifecycleState | null): void {
    if (state === null || state === 'detached') return;
    Log.d(`[VodService] AppLifecycleState=${state} activeSessions=${this.viewings.size}`);
    const wasAway = this.isAway;
    this.isAway = state !== 'resumed';
    // Several states can follow one another on the way out, such as inactive and then paused; just
    // the change between away and back counts.
    if (this.isAway === wasAway) return;
    for (const viewing of this.viewings.values()) {
      const { token, session, request, recovery } = viewing;
      // Without a player there is nothing to pause or resume; a film that gets one later asks
      // `rests` when it starts.
      if (!session) continue;
      // A running recovery is named separately, since its phase isn't idle and `isToPlay` may
      // therefore say no. It too has to go on when the app is back.
      if (!this.isAway && (isToPlay(viewing) || recovery)) void this.resume(token, request?.isVisible);
      // Uses `rest` and not `pause`: `isHeld` stays false, and that is how the film is recognised
      // as one to resume.
      if (this.isAway && isToPlay(viewing)) void this.rest(viewing, request?.isVisible);
    }
  }

  private rests({ isHeld }: VodViewing): boolean {
    return isHeld || this.isAway;
  }

  private async configureSdk(): Promise<void> {
    await attempt('SDK 全局配置失败', async () => {
      // The calls run one after the other, and a failing one skips those behind it.
      await this.bridge.invoke(vodSdkChannel, 'setLogLevel', { level: QUIET_LOG });
      await this.bridge.invoke(vodSdkChannel, 'setGlobalMaxCacheSize', { size: MOST_CACHE_MB });
      await this.bridge.invoke(vodSdkChannel, 'setGlobalCacheFolderPath', { postfixPath: CACHE_FOLDER });
    });
  }

  /** Runs an operation on a token that still lives. */
  private async act(
    token: VodViewToken,
    run: (viewing: VodViewing) => VodOperationResult | Promise<VodOperationResult>,
  ): Promise<VodOperationResult> {
    // `run` begins within this very call, with no wait before it, so operations get their numbers
    // in the order in which they were asked for.
    const viewing = this.viewings.get(token);
    return viewing ? run(viewing) : failed('点播播放器会话已释放');
  }

  /** Makes every earlier operation a late one. */
  private begin(viewing: VodViewing, reason: string): number {
    // Whoever waits for a recovery gets the cancelled result now instead of waiting for its
    // time-out.
    this.cancelConfirmation(viewing, reason);
    viewing.recovery = null;
    return ++viewing.operation;
  }

  private change(viewing: VodViewing, change: StateChange): void {
    if (viewing.isDisposed) return;
    // Makes a new object instead of altering the old one, so a state that a listener has kept
    // doesn't change under its hands.
    viewing.state = { ...viewing.state, ...change };
    this.states.emit(viewing.state);
    const isActive = viewing.state.isPlaying || viewing.state.isBuffering;
    const isVisible = viewing.request?.isVisible ?? true;
    // Buffering counts as active, so the screen doesn't go dark while a film loads. A film nobody
    // sees doesn't hold it.
    this.keepAwake(
      viewing,
      isActive && isVisible,
      isActive ? (isVisible ? 'stateActive' : 'hiddenPreload') : 'stateInactive',
    );
  }

  private keepAwake(viewing: VodViewing, isAwake: boolean, reason: string): void {
    // `letScreenSleep` is set exactly while a hold exists. If that already fits the wish nothing
    // is done, so a run of similar states doesn't take a second hold.
    if (isAwake === (viewing.letScreenSleep !== null)) return;
    Log.d(`[VodService] 屏幕常亮 ${isAwake ? '已启用' : '已关闭'} ${reason}`);
    viewing.letScreenSleep?.();
    viewing.letScreenSleep = isAwake
      ? this.screen.hold((error, isWanted) =>
          Log.w(`[VodService] ${isWanted ? '启用' : '关闭'}屏幕常亮失败 ${failureText(error)}`),
        )
      : null;
  }

  /**
   * Takes a film through its steps: note the request, wait for the SDK, stop the film before, bind
   * the view, configure, set rate and subtitles, start. Slow steps are followed by a check whether
   * this run is still the current one. A late run answers with success, because a newer request
   * took its place and nothing went wrong.
   */
  private async start(
    viewing: VodViewing,
    request: VodRequest,
    operation: number,
  ): Promise<VodOperationResult> {
    const { source: given, startPosition, isVisible, mode } = request;
    // Noted before the first wait, so that a pause, a resume or a new player in the meantime
    // already deals with this film.
    viewing.request = request;
    // Nobody sees it yet: it comes as far as its first picture.
    viewing.isHeld = !isVisible;
    // From now on events of the film before are ignored, and a `resume` starts the new one instead
    // of continuing the old.
    if (viewing.session) {
      viewing.session.hasFilm = false;
      viewing.session.isBroken = false;
    }
    // Keeps the position for a start that is overtaken early; 0 or less means the beginning and
    // needs no seek.
    viewing.pendingSeek = startPosition > 0 ? startPosition : null;
    await this.init();
    if (operation !== viewing.operation) return succeeded;
    // Read after the wait, since the player may have come, gone or changed during the set-up.
    const { token, session } = viewing;
    const isRecovery = mode === 'preserveFrame';
    if (!session) {
      viewing.isPending = true;
      // A film prepared out of sight shows no buffering before it has a player.
      if (isVisible)
        this.change(viewing, { ...initialState(token), position: startPosition, isBuffering: true });
      Log.d(
        `[VodService] 播放请求已登记，等待原生 controller attach 后启动 visiblePlayback=${isVisible} restartMode=${mode}`,
      );
      return succeeded;
    }

    viewing.isPending = false;
    const serial = ++session.serial;
    const { native } = session;
    // Two questions in one: the number tells whether something newer was asked for, `isNow`
    // whether this player and this start still stand.
    const isCurrent = (stage: string) =>
      operation === viewing.operation && this.isNow(viewing, session, serial, stage);
    // Remembered here, because `stopNative` clears `isUsed`.
    const hasHistory = session.isUsed;
    // At once: whoever put another film here mustn't take the old one's state for its own.
    if (!isRecovery) this.change(viewing, { ...initialState(token), position: Math.max(0, startPosition) });
    Log.i(
      `[VodService] 播放启动 token=${token.name} native=${native.tag} serial=${serial} restartMode=${mode} appId=${given.appId} fileId=${given.fileId} encryptType=${given.encryptType} psign=${shown(given.psign)} startPosition=${startPosition}ms hasHistory=${hasHistory}`,
    );
    session.subtitles = [];
    session.hasSubtitles = false;
    const source = checkSource(given, 'play');
    if (typeof source === 'string') {
      Log.w(`[VodService] ${source}`);
      this.change(viewing, changes.terminalFailure(source));
      // The film before it would be heard on.
      if (hasHistory) await this.stopNative(viewing, session, 'terminal', 'sourceRefused', operation);
      return failed(source);
    }
    // In a recovery the mode is `preserveFrame`, so the last picture stays while the old playback
    // is ended.
    if (hasHistory) await this.stopNative(viewing, session, mode, 'playBeforeStart', operation);
    if (!isCurrent('afterStop')) return succeeded;
    // A recovery skips the binding: its view is still in place and shows the last picture.
    if (!isRecovery && !(await bindView(session, 'playBeforeStart'))) {
      // The view has gone. The next one begins with this film.
      viewing.isPending = true;
      return succeeded;
    }
    session.subtitles = source.subtitles ?? [];
    this.change(
      viewing,
      isRecovery
        ? changes.recoveryRestarting(startPosition)
        : { ...initialState(token), position: Math.max(0, startPosition) },
    );

    await configure(token, session, !this.rests(viewing), startPosition);
    viewing.pendingSeek = null;
    if (!isCurrent('afterConfig')) return succeeded;
    if (viewing.rate !== 1) await attempt('setRate 失败', () => native.setRate(viewing.rate));
    if (!isCurrent('afterRate')) return succeeded;
    await addSubtitles(token, session);
    if (!isCurrent('afterAddSubtitles')) return succeeded;

    // Armed before the player starts, as its signal may come before the start itself is answered.
    const confirmation = isRecovery ? this.armConfirmation(viewing, session, operation) : null;
    try {
      Log.d(`[VodService] 准备执行 startVodPlayWithParams token=${token.name} serial=${serial}`);
      // Set before the call, because events that arrive while the start is still running already
      // belong to this film.
      session.hasFilm = true;
      session.isUsed = true;
      const starting = native.start({ appId: source.appId, fileId: source.fileId, psign: source.psign });
      // A time-out or a cancel ends the wait even if the player hasn't answered the start yet.
      await (confirmation ? Promise.race([starting, confirmation.result]) : starting);
    } catch (error) {
      const text = failureText(error);
      Log.e(`[VodService] startVodPlayWithParams(fileId) 失败 ${text}`);
      if (!isCurrent('afterStart')) return succeeded;
      // Ends the confirmation and its timer at once with the real cause, instead of leaving a
      // time-out to come.
      this.confirm(viewing, 'startException', text);
      this.change(
        viewing,
        isRecovery ? changes.recoverableFailure('network') : changes.terminalFailure(text),
      );
      return failed(text);
    }
    if (!isCurrent('afterStart')) confirmation?.cancel('staleAfterStart');
    // The player's answer to the start doesn't prove that the film is back, so a recovery also
    // waits for the confirmation.
    return confirmation ? confirmation.result : succeeded;
  }

  private isNow(viewing: VodViewing, session: VodNativeSession, serial: number, stage: string): boolean {
    // The session alone isn't enough: the same player may have moved on to its next film, which
    // shows just in the serial.
    if (session === viewing.session && serial === session.serial) return true;
    Log.d(
      `[VodService] play 请求已过期 token=${viewing.token.name} serial=${serial} currentSerial=${viewing.session?.serial} stage=${stage}`,
    );
    return false;
  }

  /** `reason` is for the log. */
  private async stopNative(
    viewing: VodViewing,
    session: VodNativeSession,
    mode: VodPlaybackRestartMode,
    reason: string,
    operation: number,
  ): Promise<void> {
    const { token } = viewing;
    const isTerminal = mode === 'terminal';
    // `true` belongs to a final end and `false` to a recovery that keeps the last picture.
    await attempt('stop 失败', () => session.native.stop(isTerminal));
    session.isUsed = false;
    Log.d(`[VodService] native stop 完成 token=${token.name} reason=${reason} restartMode=${mode}`);
    // A film that was asked for meanwhile has the view already.
    if (isTerminal && operation === viewing.operation) await leaveView(token, session);
  }

  private async seekPending(viewing: VodViewing, session: VodNativeSession, reason: string): Promise<void> {
    const { token, pendingSeek: position } = viewing;
    // Null and 0 both mean that no seek is waiting.
    if (!position || position <= 0) return;
    // Taken out before the wait, so that a second event in the meantime doesn't send the same seek
    // again.
    viewing.pendingSeek = null;
    try {
      await session.native.seek(position);
      Log.d(`[VodService] pending seek 已执行 token=${token.name} reason=${reason} position=${position}ms`);
    } catch {
      // Put back for the next event, unless a newer position was noted during the wait; that one
      // stands.
      viewing.pendingSeek ??= position;
      Log.w(`[VodService] pending seek 执行失败，等待下一次播放事件重试 token=${token.name}`);
    }
  }

  private hear(viewing: VodViewing, session: VodNativeSession, event: JsonObject): void {
    // What is still told of the film before.
    if (session !== viewing.session || !session.hasFilm) return;
    const { token } = viewing;
    const { change, signal, canSeek, isPrepared, subtitle, note } = meaningOf(event, viewing.state);
    if (note) Log.d(`[VodService] ${note} token=${token.name}`);
    // Noted even if the event is dropped below. A paused film then shows no fault, but `resume`
    // knows that it has to start anew.
    if (change?.recoveryPhase) session.isBroken = change.recoveryPhase === 'recovering';
    const rests = this.rests(viewing);
    // A picture that rests needs no line.
    const needsNoLine = rests && viewing.request?.isVisible && !isInterrupted(viewing.state);
    // Drops an event that would turn a visible, resting film from undisturbed to interrupted. A
    // film already interrupted, or one out of sight, still gets its change.
    if (needsNoLine && isInterrupted({ ...viewing.state, ...change })) return;
    if (change) this.change(viewing, rests ? { ...change, isPlaying: false } : change);
    // Players begin by themselves once a film is there, also when it was paused while it came.
    if (canSeek && rests) void attempt('pause 失败', () => session.native.pause());
    // Comes after the change, so that the state is up to date when the recovery reports success.
    if (signal) this.confirm(viewing, signal.name, signal.failure);
    if (isPrepared) void selectSubtitles(token, session);
    // Undefined means that the event says nothing about subtitles, and the text in sight stays.
    if (subtitle !== undefined && session.hasSubtitles) this.change(viewing, { subtitleText: subtitle });
    // Reads the qualities once for each start: with serial 3 and the last reading for 2 it asks,
    // and a further first picture with 3 on both sides doesn't.
    if (canSeek === 'firstFrame' && session.serial !== session.qualitiesReadFor)
      void this.refreshQualities(token);
    if (canSeek) void this.seekPending(viewing, session, canSeek);
  }

  private readSize(viewing: VodViewing, session: VodNativeSession, status: JsonObject): void {
    // The first usable size decides; later reports are ignored as long as the state has a ratio.
    if (session !== viewing.session || viewing.state.videoAspectRatio !== null) return;
    const [width, height] = [Number(status.VIDEO_WIDTH), Number(status.VIDEO_HEIGHT)];
    // A missing value becomes NaN and fails here, as does 0, so there is no division by zero. For
    // 720×1280 the ratio is 0.5625.
    if (!(width > 0 && height > 0)) return;
    Log.d(`[VodService] 初始化视频宽高: ${width}×${height} ratio=${(width / height).toFixed(3)}`);
    this.change(viewing, { videoAspectRatio: width / height });
  }

  private armConfirmation(
    viewing: VodViewing,
    session: VodNativeSession,
    operation: number,
  ): VodRecoveryPlaybackConfirmation {
    this.cancelConfirmation(viewing, 'replaceRecoveryConfirmation');
    const confirmation = new VodRecoveryPlaybackConfirmation(viewing.token, session, () => {
      // Cleared by identity, so that an old time-out doesn't remove a newer confirmation.
      if (viewing.confirmation === confirmation) viewing.confirmation = null;
      // A time-out changes the state just for the operation, player and serial it was armed for.
      if (operation !== viewing.operation || !confirmation.isFor(viewing.session)) return;
      // A fault known to lie in the source keeps that kind; other cases, also an empty one, count
      // as network.
      const kind = viewing.state.failureKind === 'source' ? 'source' : 'network';
      this.change(viewing, changes.recoverableFailure(kind));
    });
    viewing.confirmation = confirmation;
    return confirmation;
  }

  private confirm(viewing: VodViewing, signal: string, failure: string | null = null): void {
    const { confirmation, session } = viewing;
    // A signal counts just for the player and the start that the confirmation was armed for.
    if (!confirmation?.isFor(session)) return;
    viewing.confirmation = null;
    confirmation.settle(signal, failure);
  }

  private cancelConfirmation(viewing: VodViewing, reason: string): void {
    viewing.confirmation?.cancel(reason);
    viewing.confirmation = null;
  }

  /** What was asked for before there was a player, or what the player before this one played. */
  private async replay(viewing: VodViewing): Promise<void> {
    const { request, isPending, state, token } = viewing;
    // A film that was paused doesn't begin by itself in a new view. `isPending` is asked
    // separately below, because a film prepared out of sight is held from the start and must be
    // loaded all the same.
    const isWanted = !viewing.isHeld && (state.isBuffering || isToPlay(viewing));
    if (!request || !(isPending || isWanted)) return;
    const { source, isVisible, mode } = request;
    Log.d(
      `[VodService] attach 后恢复播放任务 token=${token.name} pending=${isPending} visiblePlayback=${isVisible} restartMode=${mode} fileId=${source.fileId} psign=${shown(source.psign)}`,
    );
    const position = placeOf(viewing);
    // The recovery path accepts an interrupted state and nothing else, so other films go through
    // an ordinary start.
    if (mode === 'preserveFrame' && isInterrupted(state)) await this.recoverPlayback(token, source, position);
    else await this.play(token, source, position, isVisible);
  }

  /** The next player, or this one when it begins anew, goes on where the film was. */
  private keepPlace(viewing: VodViewing): void {
    const { request, state } = viewing;
    // A film that had ended begins at 0; one left at 12,500 goes on from there.
    if (request) viewing.request = { ...request, startPosition: state.isCompleted ? 0 : state.position };
  }

  /** `isOver`: the player has no other use. */
  private release(viewing: VodViewing, reason: string, isOver = true): Promise<void> {
    const { session, token } = viewing;
    if (viewing.release) Log.d(`[VodService] 复用进行中的释放流程 token=${token.name}`);
    // Callers that come while a release is running wait for that one, so the player isn't stopped
    // twice.
    if (viewing.release || !session) return viewing.release ?? Promise.resolve();
    Log.d(`[VodService] release 开始 token=${token.name} native=${session.native.tag} reason=${reason}`);
    // Cleared before the slow part, so that steps still running for this player find themselves
    // late.
    viewing.session = null;
    // Without a film the player has no place of its own, and the position that was asked for must
    // stand.
    if (session.hasFilm) this.keepPlace(viewing);
    this.cancelConfirmation(viewing, reason);
    for (const stop of session.stopHearing) stop();
    const run = async () => {
      await attempt('stop 失败', () => session.native.stop(true));
      if (isOver) await disposeNative(session.native, reason);
    };
    const release = run().finally(() => {
      // Lets a later player be released in its turn; until then `attachNativeController` waits for
      // this one to end.
      viewing.release = null;
    });
    viewing.release = release;
    return release;
  }
}

/** Where a film begins that has no player yet. */
const placeOf = ({ pendingSeek, request }: VodViewing): number => pendingSeek ?? request?.startPosition ?? 0;

/** It plays, or will as soon as its film is there. */
const isToPlay = ({ state, request, isHeld }: VodViewing): boolean =>
  state.isPlaying || (request !== null && !isHeld && !state.isCompleted && state.recoveryPhase === 'idle');

const noQualityWork: StateChange = { isLoadingQualities: false, isSwitchingQuality: false };
/** As much of a signature as may stand in a log. */
const shown = (psign: string) => (psign ? `${psign.slice(0, 8)}...` : 'empty');

export const vodServiceProvider = provide(
  'vodServiceProvider',
  (ref) => {
    const service = new VodService(ref.handle(hostBridgeProvider), ref.handle(screenAwakeProvider));
    // Connected before the service is handed out, so its users don't have to pass on the app's
    // lifecycle themselves.
    ref.listen(appLifecycleProvider, (state) => service.followLifecycle(state), { immediate: true });
    return service;
  },
  { keep: 'app' },
);
