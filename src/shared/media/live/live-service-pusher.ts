import { clock } from '@/core/async/clock';
import { EventStream } from '@/core/async/event-stream';
import { SerialQueue } from '@/core/async/serial-queue';
import { TimeOutError, withTimeOut } from '@/core/async/time-out';
import { isJsonObject, type JsonObject } from '@/core/json/json-object';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { HostBridge } from '@/host/host-bridge';
import { encoderSettingsOf, type LiveAnchorVideoProfile } from './live-anchor-video-profile';
import { failed, type LiveMediaResult, succeeded, superseded } from './live-media-result';
import {
  eventInteger,
  eventNumber,
  type LiveAnchorPushConnectionState,
  type LivePushMediaStats,
  type LivePushQualityEvent,
  type LivePushQualityEventKind,
  noMediaStats,
  readConnectionState,
} from './live-push-events';
import { codeText, failureText, logFailure, SUCCESS } from './native-code';
import { V2TXLivePusher, type V2TXLivePusherListenerType } from './v2-tx-live-pusher';

const AUDIO_QUALITY = 1;
const MOST_CALL_MS = 2000;
/** Camera, microphone and a push may take their time. */
const MOST_START_MS = 8000;
const NETWORK_BUSY = 1101;

type Device = 'Camera' | 'Microphone';

interface Unbinding {
  readonly context: string;
  readonly ms: number;
  readonly timeOutText: string;
  /** Of the view that has gone; null when whatever is shown now is meant. */
  readonly disposedViewId?: number | null;
}

/** The anchor's side: camera, microphone, preview and push. */
export class LiveServicePusher {
  readonly qualityEvents = new EventStream<LivePushQualityEvent>();
  mediaStats: LivePushMediaStats = noMediaStats;
  private pusher: V2TXLivePusher | null = null;
  private creation: Promise<V2TXLivePusher> | null = null;
  private audioQuality: Promise<void> | null = null;

  /** Raised when a push ends, and when devices open or a push starts: late steps of the ones before do nothing. */
  private pushGeneration = 0;
  private captureGeneration = 0;
  private pushStarts = 0;
  /** The capture that was the newest when camera, microphone and push were closed: what opens late is closed again. */
  private closedCapture = 0;
  private isPushing = false;
  private connectionState: LiveAnchorPushConnectionState = 'disconnected';
  private connectionListener: ((state: LiveAnchorPushConnectionState) => void) | null = null;

  private boundViewId: number | null = null;
  private bindGeneration = 0;
  private unbinding: Promise<void> | null = null;

  private qualitySessionId = 0;
  private isQualitySessionActive = false;
  private readonly qualityChanges = new SerialQueue();

  constructor(
    private readonly bridge: HostBridge,
    /** The beauty engine stands on it. */
    private readonly onGlContext: (isThere: boolean) => void,
  ) {}

  get current(): V2TXLivePusher | null {
    return this.pusher;
  }

  setConnectionStateListener(listener: ((state: LiveAnchorPushConnectionState) => void) | null): void {
    this.connectionListener = listener;
  }

  async openLocalDevices(frontCamera: boolean): Promise<void> {
    const capture = ++this.captureGeneration;
    const pusher = await this.ensurePusher();
    const isWanted = () => pusher === this.pusher && this.isOpen(capture);
    const open = async (name: Device, start: () => Promise<number>) => {
      try {
        const code = await withTimeOut(this.openDevice(pusher, name, start), MOST_START_MS);
        if (code !== SUCCESS) Log.w(`[LiveService] start${name} code=${code}`);
      } catch (error) {
        Log.w(`[LiveService] start${name} ${failureText(error)}`);
      }
    };
    await this.ensureAudioQuality(pusher);
    if (isWanted()) await open('Camera', () => pusher.startCamera(frontCamera));
    if (isWanted()) await open('Microphone', () => pusher.startMicrophone());
  }

  private isOpen(capture: number): boolean {
    return capture === this.captureGeneration && capture !== this.closedCapture;
  }

  /** One that opens only when all has been closed is closed again, unless it has been opened anew since. */
  private async openDevice(
    pusher: V2TXLivePusher,
    name: Device,
    start: () => Promise<number>,
  ): Promise<number> {
    const code = await start();
    if (pusher === this.pusher && !this.isOpen(this.captureGeneration))
      await cleanUp('cancelledOpen', `stop${name}`, () => pusher[`stop${name}`]());
    return code;
  }

  async bindLocalPreviewSurface(viewId: number): Promise<void> {
    await this.unbinding;
    try {
      const pusher = await this.ensurePusher();
      const code = await pusher.setRenderViewID(viewId);
      if (pusher !== this.pusher) return;
      if (code !== SUCCESS) return Log.w(`[LiveService] setRenderViewID code=${code}`);
      this.boundViewId = viewId;
      this.bindGeneration++;
    } catch (error) {
      logFailure('[LiveService] bind 预览失败', error);
    }
  }

  /** Nobody waits for it. */
  unbindLocalPreviewSurface(disposedViewId: number | null = null): void {
    void this.unbindPreview({
      context: 'widgetDispose',
      ms: 1000,
      timeOutText: '[LiveService] unbindPreview：clearRenderView 超过 1s，忽略等待',
      disposedViewId,
    });
  }

  /** Starts the push, or starts it again at another address. */
  async createBroadcast(url: string): Promise<LiveMediaResult> {
    const capture = ++this.captureGeneration;
    const start = ++this.pushStarts;
    const push = this.pushGeneration;
    try {
      const pusher = await this.ensurePusher();
      const isCurrent = () => pusher === this.pusher && this.isOpen(capture) && push === this.pushGeneration;
      await this.ensureAudioQuality(pusher);
      if (!isCurrent()) return superseded;

      if (this.isPushing) {
        const code = await withTimeOut(pusher.stopPush(), MOST_CALL_MS);
        if (!isCurrent()) return superseded;
        if (code !== SUCCESS) {
          Log.w(`[LiveService] 恢复推流 stopPush 失败 ${codeText(code)}`);
          return failed(
            pick(`恢复推流失败: ${codeText(code)}`, `The stream could not be resumed: ${codeText(code)}`),
          );
        }
        this.forgetPush();
      }

      /** A push that runs although nobody waits for it any more; a newer one has taken its place by itself. */
      const takeBack = async (code: number) => {
        if (code === SUCCESS && pusher === this.pusher && start === this.pushStarts)
          await cleanUp('cancelledStart', 'stopPush', () => pusher.stopPush());
      };
      const starting = pusher.startPush(url);
      const code = await withTimeOut(starting, MOST_START_MS).catch((error) => {
        if (error instanceof TimeOutError) starting.then(takeBack).catch(() => {});
        throw error;
      });
      if (!isCurrent()) {
        await takeBack(code);
        return superseded;
      }
      if (code !== SUCCESS) {
        Log.w(`[LiveService] startPush 失败 ${codeText(code)}`);
        return failed(
          pick(`startPush 失败: ${codeText(code)}`, `The stream could not start: ${codeText(code)}`),
        );
      }
      this.isPushing = true;
      this.qualitySessionId++;
      this.isQualitySessionActive = true;
      this.emit('started');
      if (this.connectionState === 'connected') this.emit('connected');
      Log.i(`[LiveService] startPush 已返回成功 code=${code}`);
      return succeeded;
    } catch (error) {
      logFailure('[LiveService] createBroadcast 异常', error);
      return failed(failureText(error));
    }
  }

  /** For another device to take over, while the anchor still sees the camera here. */
  async stopPushKeepingPreview(frontCamera: boolean): Promise<LiveMediaResult> {
    const push = ++this.pushGeneration;
    // What is chosen for a push that hasn't begun still holds.
    if (this.isQualitySessionActive) this.endQualitySession();
    const { pusher, captureGeneration: capture } = this;
    if (!pusher || !this.isPushing) return succeeded;
    // Whoever leaves meanwhile wants no camera, and whoever goes live again has a push that isn't to be forgotten.
    const isCurrent = () => pusher === this.pusher && push === this.pushGeneration && this.isOpen(capture);
    const context = 'handover-preview';
    if (!(await cleanUp(context, 'stopPush', () => pusher.stopPush())) || !isCurrent()) return superseded;
    this.forgetPush();
    const isStarted = await cleanUp(
      context,
      'startCamera',
      () => this.openDevice(pusher, 'Camera', () => pusher.startCamera(frontCamera)),
      MOST_START_MS,
    );
    return isStarted && isCurrent() ? succeeded : superseded;
  }

  async endBroadcast(): Promise<LiveMediaResult> {
    this.closedCapture = this.captureGeneration;
    const push = ++this.pushGeneration;
    const capture = this.captureGeneration;
    this.endQualitySession();
    const { pusher } = this;
    if (!pusher) {
      this.forgetPush();
      return succeeded;
    }
    const isStopped = await this.stopCaptureAndPush(pusher, 'endBroadcast');
    if (pusher !== this.pusher || push !== this.pushGeneration) return superseded;
    await this.unbindPreview({
      context: 'endBroadcast',
      ms: 3000,
      timeOutText:
        '[LiveService] endBroadcast：clearRenderView 超过 3s 未完成， 多与关播前 detach 预览竞态；放弃等待以便业务收尾（IM 等）',
    });
    const isReleased = isStopped && pusher === this.pusher && capture === this.captureGeneration;
    return isReleased
      ? succeeded
      : failed(pick('本地推流资源未完整释放', 'Camera or stream may not have been closed completely'));
  }

  async releaseLocalHardware(): Promise<void> {
    this.closedCapture = this.captureGeneration;
    this.endQualitySession();
    try {
      await this.unbindPreview({
        context: 'release',
        ms: 1000,
        timeOutText:
          '[LiveService] releaseAnchorLocalHardware： clearRenderView 超过 1s，放弃等待以便路由 pop',
      });
      if (this.pusher) await this.stopCaptureAndPush(this.pusher, 'releaseLocalHardware');
    } catch (error) {
      logFailure('[LiveService] releaseAnchorLocalHardware 异常', error);
    }
  }

  /** Changes are made one after the other; those that a push's end has overtaken are left out. */
  setVideoQuality(profile: LiveAnchorVideoProfile): Promise<LiveMediaResult> {
    const push = this.pushGeneration;
    return this.qualityChanges.add(async () => {
      if (push !== this.pushGeneration) return superseded;
      const settings = encoderSettingsOf(profile);
      try {
        const pusher = await this.ensurePusher();
        const code = await withTimeOut(pusher.setVideoQuality(settings), MOST_CALL_MS);
        if (pusher !== this.pusher || push !== this.pushGeneration) return superseded;
        if (code !== SUCCESS) {
          Log.w(`[LiveService] setVideoQuality 失败 level=${profile} ${codeText(code)}`);
          return failed(
            pick(
              `setVideoQuality 失败: ${codeText(code)}`,
              `The quality could not be set: ${codeText(code)}`,
            ),
          );
        }
        const { videoResolution, videoResolutionMode, videoFps, videoBitrate, minVideoBitrate } = settings;
        Log.i(
          `[LiveService] setVideoQuality 成功 level=${profile} resolution=${videoResolution} mode=${videoResolutionMode} fps=${videoFps} targetBitrate=${videoBitrate} minBitrate=${minVideoBitrate}`,
        );
        return succeeded;
      } catch (error) {
        logFailure(`[LiveService] setVideoQuality 异常 level=${profile}`, error);
        return failed(failureText(error));
      }
    });
  }

  async togglePreviewMirror(isMirrored: boolean): Promise<void> {
    try {
      const pusher = await this.ensurePusher();
      await withTimeOut(pusher.setRenderMirror(isMirrored), MOST_CALL_MS);
    } catch (error) {
      logFailure('[LiveService] setRenderMirror 异常', error);
    }
  }

  async switchToAlternateCamera(isFront: boolean): Promise<void> {
    const pusher = await this.ensurePusher();
    await pusher.switchCamera(!isFront);
  }

  private async ensurePusher(): Promise<V2TXLivePusher> {
    if (this.pusher) return this.pusher;
    this.creation ??= this.create();
    return this.creation;
  }

  private async create(): Promise<V2TXLivePusher> {
    try {
      const pusher = await withTimeOut(V2TXLivePusher.create(this.bridge), MOST_START_MS);
      pusher.addListener((type, params) => this.hear(type, isJsonObject(params) ? params : {}));
      this.pusher = pusher;
      return pusher;
    } catch (error) {
      this.creation = null;
      throw error;
    }
  }

  /** Once, before the first picture or sound. Whatever comes of it, the push goes on. */
  private ensureAudioQuality(pusher: V2TXLivePusher): Promise<void> {
    this.audioQuality ??= this.setAudioQuality(pusher);
    return this.audioQuality;
  }

  private async setAudioQuality(pusher: V2TXLivePusher): Promise<void> {
    try {
      const code = await withTimeOut(pusher.setAudioQuality(AUDIO_QUALITY), MOST_CALL_MS);
      if (code !== SUCCESS) Log.w(`[LiveService] 通用音质未确认，沿用 SDK 可用配置 code=${code}`);
    } catch (error) {
      Log.w(`[LiveService] 通用音质配置异常或超时，沿用 SDK 可用配置 ${failureText(error)}`);
    }
  }

  /** Each step is taken, whatever comes of the ones before it. */
  private async stopCaptureAndPush(pusher: V2TXLivePusher, context: string): Promise<boolean> {
    const outcomes = [
      await cleanUp(context, 'stopCamera', () => pusher.stopCamera()),
      await cleanUp(context, 'stopMicrophone', () => pusher.stopMicrophone()),
      await cleanUp(context, 'stopPush', () => pusher.stopPush()),
    ];
    this.forgetPush();
    return outcomes.every(Boolean);
  }

  private forgetPush(): void {
    this.isPushing = false;
    this.connectionState = 'disconnected';
    this.mediaStats = noMediaStats;
  }

  private async unbindPreview(how: Unbinding): Promise<void> {
    const { context, disposedViewId = null } = how;
    if (this.boundViewId === null) return;
    if (disposedViewId !== null && disposedViewId !== this.boundViewId)
      return Log.i(
        `[LiveService] ${context}：忽略旧预览 surface 解绑 disposeViewId=${disposedViewId} currentViewId=${this.boundViewId}`,
      );
    if (this.unbinding) return this.unbinding;
    const unbinding = this.clearPreview(how).finally(() => {
      if (this.unbinding === unbinding) this.unbinding = null;
    });
    this.unbinding = unbinding;
    return unbinding;
  }

  private async clearPreview({ context, ms, timeOutText }: Unbinding): Promise<void> {
    const { pusher, captureGeneration, bindGeneration } = this;
    if (!pusher) {
      this.boundViewId = null;
      return;
    }
    Log.i(`[LiveService] ${context}：开始解绑本地预览 surface`);
    try {
      const code = await withTimeOut(pusher.clearRenderView(), ms);
      Log.i(`[LiveService] ${context}：clearRenderView 已返回 code=${code}`);
      if (code !== SUCCESS) Log.w(`[LiveService] ${context} clearRenderView code=${code}`);
    } catch (error) {
      if (error instanceof TimeOutError) Log.w(timeOutText);
      else logFailure('[LiveService] unbind 预览失败', error);
    }
    const isUnchanged =
      pusher === this.pusher &&
      captureGeneration === this.captureGeneration &&
      bindGeneration === this.bindGeneration;
    if (isUnchanged) this.boundViewId = null;
  }

  private hear(type: V2TXLivePusherListenerType, event: JsonObject): void {
    const told = () =>
      `code=${event.errCode ?? event.code ?? ''} msg=${failureText(event.errMsg ?? event.message ?? '')}`;
    switch (type) {
      case 'onError':
        return Log.w(`[LiveService] 主播推流 onError ${told()}`);
      case 'onWarning':
        if ((eventInteger(event, 'errCode') ?? eventInteger(event, 'code')) === NETWORK_BUSY)
          this.emit('networkBusy');
        return Log.w(`[LiveService] 主播推流 onWarning ${told()}`);
      case 'onCaptureFirstAudioFrame':
        this.mediaStats = { ...this.mediaStats, lastAudioAt: clock.now() };
        return;
      case 'onCaptureFirstVideoFrame':
        this.mediaStats = { ...this.mediaStats, lastVideoAt: clock.now() };
        return;
      case 'onPushStatusUpdate':
        return this.followConnection(String(event.status ?? '').trim());
      case 'onStatisticsUpdate':
        return this.followStatistics(event);
      case 'onGLContextCreated':
        return this.onGlContext(true);
      case 'onGLContextDestroyed':
        return this.onGlContext(false);
    }
  }

  private followConnection(status: string): void {
    this.mediaStats = { ...this.mediaStats, status: status || null };
    const state = readConnectionState(status);
    if (!state || state === this.connectionState) return;
    this.connectionState = state;
    this.connectionListener?.(state);
    this.emit(state === 'connected' ? 'connected' : 'interrupted');
  }

  private followStatistics(event: JsonObject): void {
    const [fps, audioBitrate, videoBitrate] = ['fps', 'audioBitrate', 'videoBitrate'].map((key) =>
      eventNumber(event, key),
    ) as [number | null, number | null, number | null];
    const { lastVideoAt, lastAudioAt } = this.mediaStats;
    this.mediaStats = {
      ...this.mediaStats,
      lastVideoAt: fps ? clock.now() : lastVideoAt,
      lastAudioAt: audioBitrate ? clock.now() : lastAudioAt,
      fps,
      audioBitrate,
      videoBitrate,
      appCpu: eventInteger(event, 'appCpu'),
      systemCpu: eventInteger(event, 'systemCpu'),
      width: eventInteger(event, 'width'),
      height: eventInteger(event, 'height'),
    };
    const netSpeed = eventNumber(event, 'netSpeed');
    this.emit('statistics', { fps, audioBitrate, videoBitrate, netSpeed, rtt: eventNumber(event, 'rtt') });
  }

  private endQualitySession(): void {
    this.isQualitySessionActive = false;
    this.emit('stopped');
  }

  private emit(kind: LivePushQualityEventKind, figures: Partial<LivePushQualityEvent> = {}): void {
    if (!this.isQualitySessionActive && kind !== 'stopped') return;
    const none = { fps: null, videoBitrate: null, audioBitrate: null, netSpeed: null, rtt: null };
    this.qualityEvents.emit({ ...none, ...figures, kind, sessionId: this.qualitySessionId, at: clock.now() });
  }
}

/** One step on the way out. Neither a failure nor a host that never answers stops the next. */
async function cleanUp(
  context: string,
  step: string,
  run: () => Promise<number>,
  ms = MOST_CALL_MS,
): Promise<boolean> {
  try {
    const code = await withTimeOut(run(), ms);
    if (code !== SUCCESS) Log.w(`[LiveService] ${context} ${step} code=${code}`);
    return code === SUCCESS;
  } catch (error) {
    Log.w(`[LiveService] ${context} ${step} 异常，继续其余清理 ${failureText(error)}`);
    return false;
  }
}
