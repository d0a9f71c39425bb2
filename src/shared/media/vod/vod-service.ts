import { type Cancel, clock } from '@/core/async/clock';
import { type Deferred, deferred } from '@/core/async/deferred';
import { EventStream } from '@/core/async/event-stream';
import { sleep } from '@/core/async/sleep';
import type { JsonObject } from '@/core/json/json-object';
import { type AppLifecycleState, appLifecycleProvider } from '@/core/lifecycle/app-lifecycle';
import { Log } from '@/core/log/log';
import { provide } from '@/core/state/provider';
import { vodSdkChannel } from '@/host/channels/vod-sdk';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import { type ScreenAwake, screenAwakeProvider } from '@/shared/device/screen-awake';
import { failureText } from '../live/native-code';
import {
  defaultSubtitles,
  type VodPlaySource,
  type VodPreloadRequest,
  type VodSubtitleSource,
} from './vod-play-source';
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
import { checkSource } from './vod-source-check';

const CACHE_FOLDER = 'morvanevo_vod_cache';
const MOST_CACHE_MB = 500;
const QUIET_LOG = 5;
const PRELOAD_MB = 3;
const CONFIRMATION_MS = 6000;
/** So long a view needs until its picture can be taken over. */
const VIEW_REST_MS = 160;

/** How an operation on a film ended. It never fails in any other way. */
export interface VodOperationResult {
  readonly success: boolean;
  readonly message: string | null;
}

const succeeded: VodOperationResult = { success: true, message: null };
const failed = (message: string): VodOperationResult => ({ success: false, message });

/** `preserveFrame` keeps the last picture while a film comes back after a fault. */
type RestartMode = 'preserveFrame' | 'terminal';

interface Request {
  readonly source: VodPlaySource;
  readonly startPosition: number;
  readonly isVisible: boolean;
  readonly mode: RestartMode;
}

/** The host's player in its view. */
interface Session {
  readonly native: VodPlayerController;
  viewId: number;
  /** Raised by every start: what an earlier one still does is late. */
  serial: number;
  qualitiesReadFor: number;
  subtitles: readonly VodSubtitleSource[];
  hasSubtitles: boolean;
  readonly stopHearing: readonly (() => void)[];
}

interface Confirmation {
  readonly session: Session;
  readonly serial: number;
  readonly operation: number;
  readonly end: Deferred<VodOperationResult>;
  readonly cancelTimer: Cancel;
}

/** All that belongs to one player on the screen. */
interface Viewing {
  readonly token: VodViewToken;
  state: VodPlaybackState;
  session: Session | null;
  /** Raised by every command: a step of an earlier one gives up. */
  operation: number;
  /** What was asked for last. */
  request: Request | null;
  /** It waits for a player. */
  isPending: boolean;
  pendingSeek: number | null;
  rate: number;
  isDisposed: boolean;
  release: Promise<void> | null;
  recovery: Promise<VodOperationResult> | null;
  confirmation: Confirmation | null;
  /** The app has paused it and will let it go on. */
  isPausedByApp: boolean;
  letScreenSleep: (() => void) | null;
}

/** Plays encrypted films, several at once: each player on the screen has a token, a state and a life of its own. */
export class VodService {
  private readonly states = new EventStream<VodPlaybackState>();
  private readonly viewings = new Map<VodViewToken, Viewing>();
  private ready: Promise<void> | null = null;
  private count = 0;

  constructor(
    private readonly bridge: HostBridge,
    private readonly screen: ScreenAwake,
  ) {}

  /** Ends when the SDK is set up. */
  init(): Promise<void> {
    this.ready ??= this.configureSdk();
    return this.ready;
  }

  createViewController(): VodViewToken {
    const token = { name: `VodViewToken#${++this.count}` };
    const viewing: Viewing = {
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
      isPausedByApp: false,
      letScreenSleep: null,
    };
    this.viewings.set(token, viewing);
    Log.d(`[VodService] createViewController token=${token.name}`);
    this.states.emit(viewing.state);
    return token;
  }

  async disposeViewController(token: VodViewToken): Promise<void> {
    const viewing = this.viewings.get(token);
    if (!viewing) return;
    Log.d(
      `[VodService] disposeViewController token=${token.name} hasSession=${viewing.session !== null} hasPending=${viewing.isPending}`,
    );
    this.begin(viewing, 'dispose');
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
      if (viewing.recovery) return viewing.recovery;
      if (!isInterrupted(viewing.state)) return failed('点播会话未处于可恢复网络中断');
      if (!viewing.session) return failed('点播播放器原生会话未就绪');
      const operation = this.begin(viewing, 'recoverPlayback');
      const isVisible = viewing.request?.isVisible ?? true;
      const request: Request = { source, startPosition, isVisible, mode: 'preserveFrame' };
      const recovery = this.start(viewing, request, operation).finally(() => {
        if (viewing.recovery === recovery) viewing.recovery = null;
      });
      viewing.recovery = recovery;
      return recovery;
    });
  }

  async preload({ source: given, preferredResolution }: VodPreloadRequest): Promise<VodOperationResult> {
    await this.init();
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
    return this.act(token, async (viewing) => {
      const wasInterrupted = isInterrupted(viewing.state);
      this.begin(viewing, 'pause');
      viewing.isPausedByApp = false;
      if (viewing.request)
        viewing.request = { ...viewing.request, isVisible, ...(wasInterrupted && { mode: 'terminal' }) };
      this.change(viewing, {
        ...(wasInterrupted && changes.recoveryCancelled),
        isPlaying: false,
        isBuffering: false,
      });
      if (viewing.session) return this.call('pause 失败', () => viewing.session?.native.pause());
      if (!viewing.request) return failed('点播播放器未初始化');
      Log.d(
        `[VodService] pause 请求已登记，无原生 controller token=${token.name} visiblePlayback=${isVisible}`,
      );
      viewing.isPending = false;
      return succeeded;
    });
  }

  resume(token: VodViewToken): Promise<VodOperationResult> {
    return this.act(token, async (viewing) => {
      const operation = this.begin(viewing, 'resume');
      if (viewing.request) viewing.request = { ...viewing.request, mode: 'terminal' };
      const { session, request } = viewing;
      // It was paused before it had a player, so there is nothing yet to go on with.
      if (session && session.serial === 0 && request) return this.start(viewing, request, operation);
      if (session) {
        const result = await this.call('resume 失败', () => session.native.resume());
        if (!result.success || operation !== viewing.operation) return result;
        await this.seekPending(viewing, session, 'resume');
        this.change(viewing, { ...changes.recovered, isPlaying: true });
        return result;
      }
      if (!request) return failed('点播播放器未初始化');
      Log.d(
        `[VodService] resume 请求已登记，等待原生 controller attach 后恢复播放 token=${token.name} fileId=${request.source.fileId} psign=${shown(request.source.psign)}`,
      );
      viewing.isPending = true;
      this.change(viewing, { isPlaying: true, isBuffering: true });
      return succeeded;
    });
  }

  stop(token: VodViewToken): Promise<VodOperationResult> {
    return this.act(token, async (viewing) => {
      const operation = this.begin(viewing, 'stop');
      viewing.request = null;
      viewing.isPending = false;
      viewing.pendingSeek = null;
      viewing.state = initialState(token);
      this.change(viewing, {});
      const { session } = viewing;
      if (!session) {
        Log.d(`[VodService] stop 跳过，无原生会话 token=${token.name}`);
        return succeeded;
      }
      Log.d(`[VodService] stop 开始 token=${token.name} native=${session.native.tag}`);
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
        viewing.pendingSeek = position;
        return succeeded;
      }
      viewing.pendingSeek = null;
      const result = await this.call('seek 失败', () => session.native.seek(position));
      if (result.success) this.change(viewing, { position, isCompleted: false });
      return result;
    });
  }

  setPlaybackRate(token: VodViewToken, rate: number): Promise<VodOperationResult> {
    return this.act(token, async (viewing) => {
      if (!(rate > 0)) return succeeded;
      viewing.rate = rate;
      return viewing.session
        ? this.call('setRate 失败', () => viewing.session?.native.setRate(rate))
        : succeeded;
    });
  }

  refreshQualities(token: VodViewToken): Promise<VodOperationResult> {
    return this.act(token, async (viewing) => {
      const { session } = viewing;
      if (!session) return failed('点播播放器未初始化');
      const { serial } = session;
      session.qualitiesReadFor = serial;
      this.change(viewing, { isLoadingQualities: true });
      try {
        const qualities = readQualities(await session.native.getSupportedBitrates());
        const currentQualityIndex = await session.native.getBitrateIndex();
        if (!this.isNow(viewing, session, serial, 'afterRefreshQualities')) return succeeded;
        this.change(viewing, { qualities, currentQualityIndex, ...noQualityWork });
        Log.d(
          `[VodService] 清晰度列表刷新完成 token=${token.name} serial=${serial} count=${qualities.length}`,
        );
        return succeeded;
      } catch (error) {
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
      if (!state.isSwitchingQuality && state.currentQualityIndex === index) return succeeded;
      const { serial } = session;
      this.change(viewing, { isSwitchingQuality: true });
      let now = index;
      const result = await this.call('清晰度切换失败', async () => {
        await session.native.setBitrateIndex(index);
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
    if (!viewing) return this.disposeNative(native, 'attachAfterDispose');
    if (viewing.session?.native === native) {
      viewing.session.viewId = viewId;
      await this.bindView(viewing.session, 'reattach');
      return;
    }
    await this.release(viewing, 'replace');
    if (viewing.isDisposed) return this.disposeNative(native, 'attachAfterDispose');
    const session: Session = {
      native,
      viewId,
      serial: 0,
      qualitiesReadFor: 0,
      subtitles: [],
      hasSubtitles: false,
      stopHearing: [
        native.events.listen((event) => this.hear(viewing, session, event)),
        native.netStatus.listen((status) => this.readSize(viewing, session, status)),
      ],
    };
    viewing.session = session;
    await this.bindView(session, 'attach');
    if (viewing.rate !== 1) await this.call('setRate 失败', () => native.setRate(viewing.rate));
    await this.replay(viewing);
  }

  async detachNativeController(token: VodViewToken): Promise<void> {
    const viewing = this.viewings.get(token);
    if (!viewing?.session) return Log.d(`[VodService] detachNativeController 无绑定会话 token=${token.name}`);
    await this.release(viewing, 'detach', false);
  }

  /** The view of this player goes. Another one may have taken its place already. */
  async releaseNativeController(token: VodViewToken, native: VodPlayerController): Promise<void> {
    const viewing = this.viewings.get(token);
    if (viewing?.session?.native === native) await this.release(viewing, 'release');
    else
      await this.disposeNative(
        native,
        viewing?.session ? 'releaseStaleNative' : 'releaseNativeWithoutSession',
      );
  }

  /** Films rest while the app is away, and those that played go on when it is back. */
  followLifecycle(state: AppLifecycleState | null): void {
    if (state === null || state === 'detached') return;
    Log.d(`[VodService] AppLifecycleState=${state} activeSessions=${this.viewings.size}`);
    for (const viewing of this.viewings.values()) {
      if (state === 'resumed' && viewing.isPausedByApp) {
        viewing.isPausedByApp = false;
        void this.resume(viewing.token);
      } else if (state !== 'resumed' && viewing.session && viewing.state.isPlaying) {
        void this.pause(viewing.token, viewing.request?.isVisible);
        viewing.isPausedByApp = true;
      }
    }
  }

  private async configureSdk(): Promise<void> {
    try {
      await this.bridge.invoke(vodSdkChannel, 'setLogLevel', { level: QUIET_LOG });
      await this.bridge.invoke(vodSdkChannel, 'setGlobalMaxCacheSize', { size: MOST_CACHE_MB });
      await this.bridge.invoke(vodSdkChannel, 'setGlobalCacheFolderPath', { postfixPath: CACHE_FOLDER });
    } catch (error) {
      Log.w(`[VodService] SDK 全局配置失败 ${failureText(error)}`);
    }
  }

  /** Runs an operation on a token that still lives. */
  private async act(
    token: VodViewToken,
    run: (viewing: Viewing) => VodOperationResult | Promise<VodOperationResult>,
  ): Promise<VodOperationResult> {
    const viewing = this.viewings.get(token);
    return viewing ? run(viewing) : failed('点播播放器会话已释放');
  }

  /** Makes every earlier operation a late one. */
  private begin(viewing: Viewing, reason: string): number {
    this.cancelConfirmation(viewing, reason);
    viewing.recovery = null;
    return ++viewing.operation;
  }

  private async call(name: string, run: () => unknown): Promise<VodOperationResult> {
    try {
      await run();
      return succeeded;
    } catch (error) {
      Log.w(`[VodService] ${name} ${failureText(error)}`);
      return failed(failureText(error));
    }
  }

  private change(viewing: Viewing, change: StateChange): void {
    if (viewing.isDisposed) return;
    viewing.state = { ...viewing.state, ...change };
    this.states.emit(viewing.state);
    const isActive = viewing.state.isPlaying || viewing.state.isBuffering;
    const isVisible = viewing.request?.isVisible ?? true;
    this.keepAwake(
      viewing,
      isActive && isVisible,
      isActive ? (isVisible ? 'stateActive' : 'hiddenPreload') : 'stateInactive',
    );
  }

  private keepAwake(viewing: Viewing, isAwake: boolean, reason: string): void {
    if (isAwake === (viewing.letScreenSleep !== null)) return;
    Log.d(`[VodService] 屏幕常亮 ${isAwake ? '已启用' : '已关闭'} ${reason}`);
    viewing.letScreenSleep?.();
    viewing.letScreenSleep = isAwake
      ? this.screen.hold((error, isWanted) =>
          Log.w(`[VodService] ${isWanted ? '启用' : '关闭'}屏幕常亮失败 ${failureText(error)}`),
        )
      : null;
  }

  private async start(viewing: Viewing, request: Request, operation: number): Promise<VodOperationResult> {
    const { source: given, startPosition, isVisible, mode } = request;
    viewing.request = request;
    viewing.pendingSeek = startPosition > 0 ? startPosition : null;
    await this.init();
    if (operation !== viewing.operation) return succeeded;
    const { token, session } = viewing;
    const isRecovery = mode === 'preserveFrame';
    if (!session) {
      viewing.isPending = true;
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
    const isCurrent = (stage: string) =>
      operation === viewing.operation && this.isNow(viewing, session, serial, stage);
    const { isPlaying, hasRenderedFirstFrame, duration } = viewing.state;
    const hasHistory = isPlaying || hasRenderedFirstFrame || duration > 0;
    Log.i(
      `[VodService] 播放启动 token=${token.name} native=${native.tag} serial=${serial} restartMode=${mode} appId=${given.appId} fileId=${given.fileId} encryptType=${given.encryptType} psign=${shown(given.psign)} startPosition=${startPosition}ms hasHistory=${hasHistory}`,
    );
    session.subtitles = [];
    session.hasSubtitles = false;
    const source = checkSource(given, 'play');
    if (typeof source === 'string') {
      Log.w(`[VodService] ${source}`);
      this.change(viewing, changes.terminalFailure(source));
      return failed(source);
    }
    if (hasHistory) await this.stopNative(viewing, session, mode, 'playBeforeStart', operation);
    if (!isCurrent('afterStop')) return succeeded;
    if (!isRecovery && !(await this.bindView(session, 'playBeforeStart'))) {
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

    try {
      await native.configure();
      Log.d(
        `[VodService] Android SimpleAES 配置完成 token=${token.name} serial=${serial} viewId=${session.viewId}`,
      );
    } catch (error) {
      Log.d(`[VodService] 播放配置未完成 ${failureText(error)}`);
    }
    if (!isCurrent('afterConfig')) return succeeded;
    if (viewing.rate !== 1) await this.call('setRate 失败', () => native.setRate(viewing.rate));
    if (!isCurrent('afterRate')) return succeeded;
    await this.addSubtitles(token, session);
    if (!isCurrent('afterAddSubtitles')) return succeeded;

    const confirmation = isRecovery ? this.armConfirmation(viewing, session, operation) : null;
    try {
      Log.d(`[VodService] 准备执行 startVodPlayWithParams token=${token.name} serial=${serial}`);
      await native.start({ appId: source.appId, fileId: source.fileId, psign: source.psign });
    } catch (error) {
      const text = failureText(error);
      Log.e(`[VodService] startVodPlayWithParams(fileId) 失败 ${text}`);
      if (!isCurrent('afterStart')) return succeeded;
      this.confirm(viewing, 'startException', text);
      this.change(
        viewing,
        isRecovery ? changes.recoverableFailure('network') : changes.terminalFailure(text),
      );
      return failed(text);
    }
    if (!isCurrent('afterStart')) this.cancelConfirmation(viewing, 'staleAfterStart', confirmation);
    return confirmation ? confirmation.end.promise : succeeded;
  }

  private isNow(viewing: Viewing, session: Session, serial: number, stage: string): boolean {
    if (session === viewing.session && serial === session.serial) return true;
    Log.d(
      `[VodService] play 请求已过期 token=${viewing.token.name} serial=${serial} currentSerial=${viewing.session?.serial} stage=${stage}`,
    );
    return false;
  }

  private async bindView({ native, viewId }: Session, reason: string): Promise<boolean> {
    const { success } = await this.call(`setPlayerView 失败 reason=${reason}`, () =>
      native.setPlayerView(viewId),
    );
    return success;
  }

  private async stopNative(
    viewing: Viewing,
    { native, viewId }: Session,
    mode: RestartMode,
    reason: string,
    operation: number,
  ): Promise<void> {
    const { token } = viewing;
    const isTerminal = mode === 'terminal';
    await this.call('stop 失败', () => native.stop(isTerminal));
    Log.d(`[VodService] native stop 完成 token=${token.name} reason=${reason} restartMode=${mode}`);
    if (!isTerminal || operation !== viewing.operation) return;
    try {
      await native.leaveView();
      Log.d(`[VodService] Android renderView 已解绑 token=${token.name} viewId=${viewId} reason=${reason}`);
    } catch (error) {
      Log.d(`[VodService] renderView 解绑未完成 ${failureText(error)}`);
    }
    await sleep(VIEW_REST_MS);
  }

  private async addSubtitles({ name: token }: VodViewToken, { native, subtitles }: Session): Promise<void> {
    for (const [at, { url, name, mimeType }] of subtitles.entries()) {
      try {
        await native.addSubtitleSource(url, name, mimeType);
        Log.d(`[VodService] 外挂字幕已添加 token=${token} #${at + 1} name=${name} url=${url.split('?')[0]}`);
      } catch (error) {
        Log.w(
          `[VodService] 外挂字幕添加失败，已降级无字幕播放 token=${token} name=${name} ${failureText(error)}`,
        );
      }
    }
  }

  private async selectSubtitles({ name: token }: VodViewToken, session: Session): Promise<void> {
    const source = defaultSubtitles(session.subtitles);
    if (!source) return;
    try {
      session.hasSubtitles = await session.native.selectSubtitles(source.name);
    } catch (error) {
      Log.w(
        `[VodService] 默认字幕选择失败，已降级无字幕播放 token=${token} name=${source.name} ${failureText(error)}`,
      );
    }
  }

  private async seekPending(viewing: Viewing, session: Session, reason: string): Promise<void> {
    const { token, pendingSeek: position } = viewing;
    if (!position || position <= 0) return;
    viewing.pendingSeek = null;
    try {
      await session.native.seek(position);
      Log.d(`[VodService] pending seek 已执行 token=${token.name} reason=${reason} position=${position}ms`);
    } catch {
      viewing.pendingSeek ??= position;
      Log.w(`[VodService] pending seek 执行失败，等待下一次播放事件重试 token=${token.name}`);
    }
  }

  private hear(viewing: Viewing, session: Session, event: JsonObject): void {
    if (session !== viewing.session) return;
    const { token } = viewing;
    const code = Number(event.event);
    switch (code) {
      case 2003:
      case 2033:
        Log.d(`[VodService] 收到首帧事件 token=${token.name}`);
        this.change(viewing, { ...changes.recovered, ...playing, hasRenderedFirstFrame: true });
        this.confirm(viewing, 'firstFrame');
        if (session.serial !== session.qualitiesReadFor) void this.refreshQualities(token);
        return void this.seekPending(viewing, session, 'firstFrame');
      case 2004:
        Log.d(`[VodService] 收到 PLAY_BEGIN token=${token.name}`);
        this.change(viewing, { ...changes.recovered, ...playing });
        this.confirm(viewing, 'playBegin');
        return void this.seekPending(viewing, session, 'playBegin');
      case 2005:
        return this.progress(viewing, event);
      case 2006:
        Log.d(`[VodService] 收到播放结束事件 token=${token.name}`);
        this.confirm(viewing, 'playEnd', '点播恢复期间收到播放结束事件');
        return this.change(viewing, changes.ended(viewing.state));
      case 2007:
        return this.change(viewing, { isBuffering: true });
      case 2014:
        Log.d(`[VodService] 收到加载结束事件 token=${token.name}`);
        this.change(viewing, { isBuffering: false });
        return this.confirm(viewing, 'loadingEnd');
      case 2103:
        Log.w(`[VodService] SDK 开始自动重连 token=${token.name}`);
        return this.change(viewing, changes.reconnecting);
      case 2013:
        return void this.selectSubtitles(token, session);
      case 601:
        if (session.hasSubtitles)
          this.change(viewing, { subtitleText: String(event.subtitleData ?? '') || null });
        return;
      default:
        if (code < 0) this.fail(viewing, code, event);
    }
  }

  private progress(viewing: Viewing, event: JsonObject): void {
    const milliseconds = (key: string, unit: number) => Math.round((Number(event[key]) || 0) * unit);
    const position = milliseconds('EVT_PLAY_PROGRESS', 1000);
    const bufferedPosition = milliseconds('EVT_PLAYABLE_DURATION_MS', 1);
    this.change(viewing, {
      ...(isInterrupted(viewing.state) && changes.recovered),
      ...playing,
      position,
      duration: milliseconds('EVT_PLAY_DURATION', 1000),
      bufferedPosition,
    });
    if (position > 0 || bufferedPosition > 0) this.confirm(viewing, 'playProgress');
  }

  private fail(viewing: Viewing, code: number, event: JsonObject): void {
    const { name } = viewing.token;
    const said = failureText(String(event.EVT_MSG ?? '')).trim();
    const message = said || failureTexts[code] || `点播播放器错误(${code})`;
    const kind = recoverableKinds[code];
    if (kind) {
      Log.w(`[VodService] 可恢复播放失败 evt=${code} kind=${kind} token=${name}`);
      this.change(viewing, changes.recoverableFailure(kind));
      return this.confirm(viewing, `recoverableError:${code}`, message);
    }
    Log.e(`[VodService] 播放错误 evt=${code} msg=${message}`);
    this.confirm(viewing, `terminalError:${code}`, message);
    this.change(viewing, changes.terminalFailure(message));
  }

  private readSize(viewing: Viewing, session: Session, status: JsonObject): void {
    if (session !== viewing.session || viewing.state.videoAspectRatio !== null) return;
    const [width, height] = [Number(status.VIDEO_WIDTH), Number(status.VIDEO_HEIGHT)];
    if (!(width > 0 && height > 0)) return;
    Log.d(`[VodService] 初始化视频宽高: ${width}×${height} ratio=${(width / height).toFixed(3)}`);
    this.change(viewing, { videoAspectRatio: width / height });
  }

  /** A film that came back has to show it within some seconds. */
  private armConfirmation(viewing: Viewing, session: Session, operation: number): Confirmation {
    this.cancelConfirmation(viewing, 'replaceRecoveryConfirmation');
    const { serial } = session;
    const cancelTimer = clock.after(CONFIRMATION_MS, () => {
      if (viewing.confirmation !== confirmation) return;
      viewing.confirmation = null;
      const isCurrent = session === viewing.session && operation === viewing.operation;
      Log.w(
        `[VodService] 保帧恢复起播确认超时 token=${viewing.token.name} serial=${serial} current=${isCurrent}`,
      );
      const { failureKind } = viewing.state;
      if (isCurrent)
        this.change(viewing, changes.recoverableFailure(failureKind === 'source' ? 'source' : 'network'));
      confirmation.end.resolve(failed('点播恢复等待当前会话起播确认超时'));
    });
    const confirmation: Confirmation = { session, serial, operation, end: deferred(), cancelTimer };
    viewing.confirmation = confirmation;
    return confirmation;
  }

  /** `failure`: why the film didn't come back. */
  private confirm(viewing: Viewing, signal: string, failure: string | null = null): void {
    const { confirmation, session, token } = viewing;
    if (!confirmation || confirmation.session !== session || confirmation.serial !== session.serial) return;
    viewing.confirmation = null;
    confirmation.cancelTimer();
    Log.d(
      `[VodService] 保帧恢复收到起播确认 token=${token.name} serial=${confirmation.serial} signal=${signal} success=${!failure}`,
    );
    confirmation.end.resolve(failure ? failed(failure) : succeeded);
  }

  private cancelConfirmation(viewing: Viewing, reason: string, only = viewing.confirmation): void {
    const { confirmation } = viewing;
    if (!confirmation || confirmation !== only) return;
    viewing.confirmation = null;
    confirmation.cancelTimer();
    Log.d(
      `[VodService] 保帧恢复起播确认已取消 token=${viewing.token.name} serial=${confirmation.serial} reason=${reason}`,
    );
    confirmation.end.resolve(failed(`点播恢复已取消: ${reason}`));
  }

  /** What was asked for before there was a player, or what the player before this one played. */
  private async replay(viewing: Viewing): Promise<void> {
    const { request, isPending, state, token } = viewing;
    if (!request || !(isPending || state.isPlaying || state.isBuffering)) return;
    const { source, isVisible, mode } = request;
    Log.d(
      `[VodService] attach 后恢复播放任务 token=${token.name} pending=${isPending} visiblePlayback=${isVisible} restartMode=${mode} fileId=${source.fileId} psign=${shown(source.psign)}`,
    );
    const position = viewing.pendingSeek ?? state.position;
    if (mode === 'preserveFrame' && isInterrupted(state)) await this.recoverPlayback(token, source, position);
    else await this.play(token, source, position, isVisible);
  }

  /** `isOver`: the player has no other use. */
  private release(viewing: Viewing, reason: string, isOver = true): Promise<void> {
    const { session, token } = viewing;
    if (viewing.release) Log.d(`[VodService] 复用进行中的释放流程 token=${token.name}`);
    if (viewing.release || !session) return viewing.release ?? Promise.resolve();
    Log.d(`[VodService] release 开始 token=${token.name} native=${session.native.tag} reason=${reason}`);
    viewing.session = null;
    this.cancelConfirmation(viewing, reason);
    for (const stop of session.stopHearing) stop();
    const run = async () => {
      await this.call('stop 失败', () => session.native.stop(true));
      if (isOver) await this.disposeNative(session.native, reason);
    };
    const release = run().finally(() => {
      viewing.release = null;
    });
    viewing.release = release;
    return release;
  }

  private async disposeNative(native: VodPlayerController, reason: string): Promise<void> {
    try {
      await native.dispose();
      Log.d(`[VodService] native controller 释放完成 native=${native.tag} reason=${reason}`);
    } catch (error) {
      Log.w(`[VodService] native controller 释放异常已忽略 ${failureText(error)}`);
    }
  }
}

const playing: StateChange = { isPlaying: true, isBuffering: false };
const noQualityWork: StateChange = { isLoadingQualities: false, isSwitchingQuality: false };
const recoverableKinds: Readonly<Record<number, 'network' | 'source'>> = {
  [-2301]: 'network',
  [-2305]: 'source',
  [-2306]: 'source',
};
const failureTexts: Readonly<Record<number, string>> = {
  [-2305]: 'HLS 解密 Key 获取失败',
  [-2306]: '点播文件信息获取失败，请检查 appId、fileId、psign 是否与当前视频匹配',
};

/** As much of a signature as may stand in a log. */
const shown = (psign: string) => (psign ? `${psign.slice(0, 8)}...` : 'empty');

export const vodServiceProvider = provide(
  'vodServiceProvider',
  (ref) => {
    const service = new VodService(ref.handle(hostBridgeProvider), ref.handle(screenAwakeProvider));
    ref.listen(appLifecycleProvider, (state) => service.followLifecycle(state));
    return service;
  },
  { keep: 'app' },
);
