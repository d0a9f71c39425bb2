/*
 * Turns what the anchor wants into calls on one native pusher, and the pusher's events into
 * figures, connection states and quality events. Methods that open or close something write the
 * wish to `areDevicesWanted`, `wantedPush` or `wantedView` before their first wait. Openings
 * compare it again after waiting, because another call may have changed it meanwhile. They get the
 * pusher from `readyPusher`, which waits for `closing` and then creates it once; closings use it
 * only if it is there. Events come in through `hear`, and `emit` passes on those that belong to a
 * running quality session.
 */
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
/**
 * The most a stop or a setting is waited for. Openings wait for `closing`, so it is also how long
 * one silent stop can hold them up.
 */
const MOST_CALL_MS = 2000;
/** Camera, microphone and a push may take their time. */
const MOST_START_MS = 8000;
const NETWORK_BUSY = 1101;
/** How long each waits for the preview to leave its view, and what it says when that takes longer. */
const unbindings = {
  widgetDispose: { ms: 1000, late: 'unbindPreview：clearRenderView 超过 1s，忽略等待' },
  release: {
    ms: 1000,
    late: 'releaseAnchorLocalHardware： clearRenderView 超过 1s，放弃等待以便路由 pop',
  },
  endBroadcast: {
    ms: 3000,
    late: 'endBroadcast：clearRenderView 超过 3s 未完成， 多与关播前 detach 预览竞态；放弃等待以便业务收尾（IM 等）',
  },
} as const;

/**
 * In the order the stops are sent. Each name is put behind `stop` to make the name of the pusher's
 * method, so they have to match.
 */
const parts = ['Camera', 'Microphone', 'Push'] as const;
type Part = (typeof parts)[number];

/**
 * The anchor's side: camera, microphone, preview and push. Each call first notes what is wanted from now on, and the newest
 * wish counts. What isn't wanted any more is closed at once, and nothing opens before that is done. What has opened too late
 * for its wish is closed again.
 */
export class LiveServicePusher {
  readonly qualityEvents = new EventStream<LivePushQualityEvent>();
  mediaStats: LivePushMediaStats = noMediaStats;
  /**
   * Set when creation has run to its end, listener and audio quality included. While it is null
   * nothing can have been opened, so a close has nothing to stop.
   */
  private pusher: V2TXLivePusher | null = null;
  private creation: Promise<V2TXLivePusher> | null = null;

  private areDevicesWanted = false;
  /** An object for each push, so that one is told from the next. */
  private wantedPush: { readonly url: string } | null = null;
  /** Where the preview is to be seen. */
  private wantedView: number | null = null;

  /** Also while the host still starts to. */
  private isPushing = false;
  /**
   * What is still closing, one link after the other. The links catch their own failures and
   * time-outs, so a stop that fails doesn't keep later openings from going on.
   */
  private closing: Promise<unknown> = Promise.resolve();
  private connectionState: LiveAnchorPushConnectionState = 'disconnected';
  private connectionListener: ((state: LiveAnchorPushConnectionState) => void) | null = null;

  /**
   * Goes up with each push that starts and stays after its end, so `stopped` carries the number of
   * the push it belongs to.
   */
  private qualitySessionId = 0;
  private isQualitySessionActive = false;
  /** The end of a push leaves behind what still waits in it. */
  private qualityChanges = new SerialQueue();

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
    this.areDevicesWanted = true;
    const pusher = await this.readyPusher();
    const starts = [
      ['Camera', () => pusher.startCamera(frontCamera)],
      ['Microphone', () => pusher.startMicrophone()],
    ] as const;
    for (const [device, start] of starts) {
      if (!this.areDevicesWanted) return;
      try {
        // The time-out ends the wait, not the start. `open` goes on behind it and closes a device
        // that opens once it isn't wanted any more.
        const code = await withTimeOut(this.open(pusher, device, start), MOST_START_MS);
        if (code !== SUCCESS) Log.w(`[LiveService] start${device} code=${code}`);
      } catch (error) {
        Log.w(`[LiveService] start${device} ${failureText(error)}`);
      }
    }
  }

  async bindLocalPreviewSurface(viewId: number): Promise<void> {
    this.wantedView = viewId;
    try {
      const pusher = await this.readyPusher();
      if (this.wantedView !== viewId) return;
      const code = await pusher.setRenderViewID(viewId);
      if (code !== SUCCESS) Log.w(`[LiveService] setRenderViewID code=${code}`);
    } catch (error) {
      logFailure('[LiveService] bind 预览失败', error);
    }
  }

  /** Nobody waits for it. `disposedViewId`: the view that has gone; without one, whatever is shown now. */
  unbindLocalPreviewSurface(disposedViewId: number | null = null): void {
    void this.unbindPreview('widgetDispose', disposedViewId);
  }

  /** Starts the push, or starts it again at another address. */
  async createBroadcast(url: string): Promise<LiveMediaResult> {
    // A new object even for the same address, compared by identity: a second call with an equal
    // URL supersedes the first.
    const push = { url };
    this.wantedPush = push;
    const isWanted = () => this.wantedPush === push;
    const result = await this.startPush(url, isWanted).catch((error) => {
      logFailure('[LiveService] createBroadcast 异常', error);
      return failed(failureText(error));
    });
    // Has to come before the failure is handled, or an older call that fails would wipe out the
    // newer call's wish.
    if (!isWanted()) return superseded;
    // With no wish left, `open` stops a push that starts after all, for instance one that answers
    // after the 8000 ms.
    if (!result.success) this.wantedPush = null;
    return result;
  }

  private async startPush(url: string, isWanted: () => boolean): Promise<LiveMediaResult> {
    const pusher = await this.readyPusher();
    if (!isWanted()) return superseded;
    // Also true while a handover's stop is unanswered. This then sends a second stop and waits for
    // it before starting.
    if (this.isPushing) {
      const code = await withTimeOut(pusher.stopPush(), MOST_CALL_MS);
      if (!isWanted()) return superseded;
      if (code !== SUCCESS) {
        Log.w(`[LiveService] 恢复推流 stopPush 失败 ${codeText(code)}`);
        return failed(
          pick(`恢复推流失败: ${codeText(code)}`, `The stream could not be resumed: ${codeText(code)}`),
        );
      }
      this.forgetPush();
    }

    // Noted before the host answers, so that a call made meanwhile stops this push too. A time-out
    // leaves it true, and the next push then sends a stop first; an error code takes it back.
    this.isPushing = true;
    const starting = this.open(pusher, 'Push', () => pusher.startPush(url));
    const code = await withTimeOut(starting, MOST_START_MS);
    if (!isWanted()) return superseded;
    if (code !== SUCCESS) {
      this.isPushing = false;
      Log.w(`[LiveService] startPush 失败 ${codeText(code)}`);
      return failed(
        pick(`startPush 失败: ${codeText(code)}`, `The stream could not start: ${codeText(code)}`),
      );
    }
    this.qualitySessionId++;
    this.isQualitySessionActive = true;
    this.emit('started');
    // The connection may have come up before `startPush` answered. Without a session `emit`
    // dropped that, so it is told now, after `started`.
    if (this.connectionState === 'connected') this.emit('connected');
    Log.i(`[LiveService] startPush 已返回成功 code=${code}`);
    return succeeded;
  }

  /** For another device to take over, while the anchor still sees the camera here. */
  async stopPushKeepingPreview(frontCamera: boolean): Promise<LiveMediaResult> {
    this.wantedPush = null;
    // What is chosen for a push that hasn't begun still holds.
    if (this.isQualitySessionActive) this.endQualitySession();
    const { pusher } = this;
    // With no push running this succeeds without starting the camera.
    if (!pusher || !this.isPushing) return succeeded;
    this.areDevicesWanted = true;
    const context = 'handover-preview';
    const isStopped = await stop(pusher, 'Push', context);
    // A push begun meanwhile owns `isPushing` now, and `forgetPush` would hide it from the next
    // stop. A stop that failed ends here as well, with the push still marked as running.
    if (!isStopped || this.wantedPush || !this.areDevicesWanted) return superseded;
    this.forgetPush();
    const start = () => this.open(pusher, 'Camera', () => pusher.startCamera(frontCamera));
    const isOpen = await cleanUp(context, 'startCamera', start, MOST_START_MS);
    return isOpen && this.areDevicesWanted ? succeeded : superseded;
  }

  async endBroadcast(): Promise<LiveMediaResult> {
    // Devices and preview close side by side: a silent camera (2 s) and a silent view (3 s) take 3
    // s together, not 5. The preview has no say in the outcome.
    const [isClosed] = await Promise.all([this.close('endBroadcast'), this.unbindPreview('endBroadcast')]);
    return isClosed
      ? succeeded
      : failed(pick('本地推流资源未完整释放', 'Camera or stream may not have been closed completely'));
  }

  async releaseLocalHardware(): Promise<void> {
    try {
      await Promise.all([this.unbindPreview('release'), this.close('releaseLocalHardware')]);
    } catch (error) {
      logFailure('[LiveService] releaseAnchorLocalHardware 异常', error);
    }
  }

  /** Changes are made one after the other. */
  setVideoQuality(profile: LiveAnchorVideoProfile): Promise<LiveMediaResult> {
    // The queue stands for the session, since ending one puts a new queue in place. A change that
    // finds its queue replaced, before it runs or after the host's answer, reports itself
    // superseded.
    const { qualityChanges } = this;
    return qualityChanges.add(async () => {
      if (qualityChanges !== this.qualityChanges) return superseded;
      const settings = encoderSettingsOf(profile);
      try {
        const pusher = await this.readyPusher();
        const code = await withTimeOut(pusher.setVideoQuality(settings), MOST_CALL_MS);
        if (qualityChanges !== this.qualityChanges) return superseded;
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
      const pusher = await this.readyPusher();
      await withTimeOut(pusher.setRenderMirror(isMirrored), MOST_CALL_MS);
    } catch (error) {
      logFailure('[LiveService] setRenderMirror 异常', error);
    }
  }

  /**
   * `isFront` is the side in use: `true` asks the host for `false`.
   */
  async switchToAlternateCamera(isFront: boolean): Promise<void> {
    const pusher = await this.readyPusher();
    // It would open a closed one.
    if (this.areDevicesWanted) await pusher.switchCamera(!isFront);
  }

  /** Nothing is asked of it before it has closed what isn't wanted any more. */
  private async readyPusher(): Promise<V2TXLivePusher> {
    await this.closing;
    // Callers share one creation, so only one pusher is made. If it fails, those who wait get the
    // error, and the field is emptied so that the next call tries again.
    this.creation ??= this.create().catch((error) => {
      this.creation = null;
      throw error;
    });
    return this.creation;
  }

  private async create(): Promise<V2TXLivePusher> {
    const pusher = await withTimeOut(V2TXLivePusher.create(this.bridge), MOST_START_MS);
    pusher.addListener((type, params) => this.hear(type, isJsonObject(params) ? params : {}));
    // Before the first picture or sound. Whatever comes of it, the push goes on.
    try {
      const code = await withTimeOut(pusher.setAudioQuality(AUDIO_QUALITY), MOST_CALL_MS);
      if (code !== SUCCESS) Log.w(`[LiveService] 通用音质未确认，沿用 SDK 可用配置 code=${code}`);
    } catch (error) {
      Log.w(`[LiveService] 通用音质配置异常或超时，沿用 SDK 可用配置 ${failureText(error)}`);
    }
    this.pusher = pusher;
    return pusher;
  }

  /**
   * Goes on after its caller has given up waiting. For a push, the wish for a newer one counts
   * too, so the late answer of an old start doesn't stop the new push. The host's code is returned
   * even when the part was closed again, so callers check the wish themselves.
   */
  private async open(pusher: V2TXLivePusher, part: Part, start: () => Promise<number>): Promise<number> {
    const code = await start();
    const isWanted = part === 'Push' ? this.wantedPush : this.areDevicesWanted;
    if (code === SUCCESS && !isWanted) await stop(pusher, part, 'cancelledStart');
    return code;
  }

  /** Answers whether all has closed. */
  private async close(context: string): Promise<boolean> {
    // The wishes go before the first wait, so an opening that is still waiting finds its own gone
    // when it goes on.
    this.areDevicesWanted = false;
    this.wantedPush = null;
    this.endQualitySession();
    this.forgetPush();
    const { pusher } = this;
    if (!pusher) return true;
    const stops = Promise.all(parts.map((part) => stop(pusher, part, context)));
    // The stops are already sent, side by side; the chain only makes openings wait for them. It
    // has to grow before the first wait here, or a new call could get past `readyPusher` too
    // early.
    this.closing = this.closing.then(() => stops);
    return (await stops).every(Boolean);
  }

  /**
   * With the state back at `disconnected`, the next push's first `connected` counts as a change
   * again. The connection listener isn't told of this reset.
   */
  private forgetPush(): void {
    this.isPushing = false;
    this.connectionState = 'disconnected';
    this.mediaStats = noMediaStats;
  }

  private async unbindPreview(
    context: keyof typeof unbindings,
    disposedViewId: number | null = null,
  ): Promise<void> {
    const { pusher, wantedView } = this;
    if (wantedView === null) return;
    if (disposedViewId !== null && disposedViewId !== wantedView)
      return Log.i(
        `[LiveService] ${context}：忽略旧预览 surface 解绑 disposeViewId=${disposedViewId} currentViewId=${wantedView}`,
      );
    // Emptied at once, so that a bind still waiting for the pusher gives up and a second unbind
    // finds nothing to do.
    this.wantedView = null;
    const clearing = pusher && clearPreview(pusher, context);
    this.closing = this.closing.then(() => clearing);
    await clearing;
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
    // A state other than `connected` is told as `interrupted`, even the first `connecting`.
    this.emit(state === 'connected' ? 'connected' : 'interrupted');
  }

  private followStatistics(event: JsonObject): void {
    const [fps, audioBitrate, videoBitrate] = ['fps', 'audioBitrate', 'videoBitrate'].map((key) =>
      eventNumber(event, key),
    ) as [number | null, number | null, number | null];
    const { lastVideoAt, lastAudioAt } = this.mediaStats;
    // A rate of 0 or none is no sign of life: with `fps` 20 and no `audioBitrate`, `lastVideoAt`
    // becomes now and `lastAudioAt` stays as it was.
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
    this.qualityChanges = new SerialQueue();
    this.emit('stopped');
  }

  private emit(kind: LivePushQualityEventKind, figures: Partial<LivePushQualityEvent> = {}): void {
    // `endQualitySession` marks the session as over before it emits, so `stopped` has to get
    // through without one.
    if (!this.isQualitySessionActive && kind !== 'stopped') return;
    const none = { fps: null, videoBitrate: null, audioBitrate: null, netSpeed: null, rtt: null };
    this.qualityEvents.emit({ ...none, ...figures, kind, sessionId: this.qualitySessionId, at: clock.now() });
  }
}

async function clearPreview(pusher: V2TXLivePusher, context: keyof typeof unbindings): Promise<void> {
  const { ms, late } = unbindings[context];
  Log.i(`[LiveService] ${context}：开始解绑本地预览 surface`);
  try {
    const code = await withTimeOut(pusher.clearRenderView(), ms);
    Log.i(`[LiveService] ${context}：clearRenderView 已返回 code=${code}`);
    if (code !== SUCCESS) Log.w(`[LiveService] ${context} clearRenderView code=${code}`);
  } catch (error) {
    if (error instanceof TimeOutError) Log.w(`[LiveService] ${late}`);
    else logFailure('[LiveService] unbind 预览失败', error);
  }
}

const stop = (pusher: V2TXLivePusher, part: Part, context: string): Promise<boolean> =>
  cleanUp(context, `stop${part}`, () => pusher[`stop${part}`]());

/** One step on the way out. Neither a failure nor a host that never answers stops the others. */
async function cleanUp(
  context: string,
  step: string,
  run: () => Promise<number>,
  ms = MOST_CALL_MS,
): Promise<boolean> {
  try {
    // `run` is called inside the `try`, so an error thrown before there is a promise also ends as
    // false, like an error code or a time-out.
    const code = await withTimeOut(run(), ms);
    if (code !== SUCCESS) Log.w(`[LiveService] ${context} ${step} code=${code}`);
    return code === SUCCESS;
  } catch (error) {
    Log.w(`[LiveService] ${context} ${step} 异常，继续其余清理 ${failureText(error)}`);
    return false;
  }
}
