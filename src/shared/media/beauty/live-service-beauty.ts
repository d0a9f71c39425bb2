/*
 * Switches the beauty engine on and off for the current pusher and sends it effects over the host
 * channel. What is wanted is kept apart from what is running, so that a chain which was torn down
 * can be built up again. Switching on prepares the resources, configures the engine, turns on the
 * pusher's custom processing and then sends the effects in use. The demand remembers those effects
 * and decides whether frames are processed or paused.
 */
import { SingleFlight } from '@/core/async/single-flight';
import { withTimeOut } from '@/core/async/time-out';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { tencentEffectChannel } from '@/host/channels/tencent-effect';
import type { HostBridge } from '@/host/host-bridge';
import { HostUnsupportedError } from '@/host/host-errors';
import type { LiveBeautyEffectId } from '../live/live-beauty-effect-id';
import { failed, type LiveMediaResult, succeeded, superseded } from '../live/live-media-result';
import { codeText, failureText, logFailure, SUCCESS } from '../live/native-code';
import type { V2TXLivePusher } from '../live/v2-tx-live-pusher';
import {
  type LiveBeautyDeviceProfile,
  lowProfile,
  profileOfLevel,
  supportsEffect,
} from './live-beauty-device-profile';
import { LiveBeautyProcessingDemand } from './live-beauty-processing-demand';
import { resourceFolder, tencentBeautyEffect } from './tencent-beauty-effect';

const channel = tencentEffectChannel;
/** The engine puts its resources in place when it is first prepared. */
const MOST_PREPARING_MS = 15_000;
/**
 * Limits each change as a whole, and the reading of the device level. The work itself isn't
 * cancelled when the time is up; only the waiting ends.
 */
const MOST_CHANGE_MS = 8000;
/** What the engine's failures say when it wasn't there yet: another try may find it. */
const notThereYet = ['-1004', 'valueIsNull', 'beautyInstance is null', 'beauty processer'];

/** Whether beauty can be used, and how much of it. */
export interface BeautyPipelineReadiness {
  /**
   * Also true where the host doesn't support the engine, as there is nothing to put in place then.
   */
  readonly ready: boolean;
  readonly deviceProfile: LiveBeautyDeviceProfile;
}

/** Drives the beauty engine between the anchor's camera and the push. */
export class LiveServiceBeauty {
  /**
   * What was asked for last. It outlives a lost GL context, which is how the service knows to
   * build the chain again.
   */
  private isDesired = false;
  /**
   * True from the pusher's successful answer until the processing is stopped.
   */
  private isActive = false;
  private readonly demand = new LiveBeautyProcessingDemand();
  /**
   * Read once and then kept, even when the reading failed and gave the low profile.
   */
  private profile: LiveBeautyDeviceProfile | null = null;
  /** Null until the engine has been told. */
  private isPaused: boolean | null = null;
  /**
   * While it is set, `apply` refuses effects; configuring or clearing the runtime resets it.
   */
  private creationFailure: string | null = null;
  /**
   * Stays false after a failure, so the next call prepares again.
   */
  private isPrepared = false;
  private readonly preparing = new SingleFlight();
  private stopHearing: readonly (() => void)[] = [];

  constructor(
    private readonly bridge: HostBridge,
    private readonly currentPusher: () => V2TXLivePusher | null,
    /** Notes which version of the app has put the engine's resources in place. */
    private readonly noteResources: () => Promise<unknown>,
  ) {}

  async preparePipeline(): Promise<BeautyPipelineReadiness> {
    const deviceProfile = await this.deviceProfile();
    const ready = await this.ensureResources();
    Log.i(`[LiveService] 美颜资源预热结果 resourcesOk=${ready}`);
    if (!ready) Log.w('[LiveService] 腾讯特效美颜资源未就绪，将尝试无自定义处理的预览');
    return { ready, deviceProfile };
  }

  setEnabled(isEnabled: boolean): Promise<LiveMediaResult> {
    return inTime(this.switchTo(isEnabled));
  }

  setEffectValue(id: LiveBeautyEffectId, value: number): Promise<LiveMediaResult> {
    return inTime(this.changeEffect(id, value));
  }

  private async switchTo(isEnabled: boolean): Promise<LiveMediaResult> {
    // Noted before the first wait, so that a switch still under way can see at its end that it was
    // overtaken.
    this.isDesired = isEnabled;
    if (isEnabled && this.isActive) return succeeded;
    if (!isEnabled) this.demand.clear();
    const pusher = this.currentPusher();
    if (!pusher) {
      // The engine is paused even without a pusher, although the answer is a failure.
      if (!isEnabled) await this.stopProcessing();
      return failed(pick('推流器未创建，请先打开摄像头预览', 'Please open the camera preview first'));
    }
    try {
      if (isEnabled) {
        if (!(await this.ensureResources()))
          return failed(pick('腾讯特效美颜资源未就绪', 'Beauty isn’t ready yet'));
        await this.configure();
      } else await this.clearRuntime();
      const code = await this.enableProcessing(pusher, isEnabled);
      Log.i(`[LiveService] enableCustomVideoProcess(${isEnabled}) 返回 code=${code}`);
      if (code === SUCCESS) {
        this.isActive = isEnabled;
        if (isEnabled) await this.restoreEffects();
        // The wish may have changed during the waits above, so it is compared again here.
        if (isEnabled === this.isDesired) return succeeded;
        // The camera was closed meanwhile: the next one begins anew.
        if (isEnabled) await this.disableIfNeeded();
        return superseded;
      }
      if (isEnabled) {
        // The effects are forgotten but the wish stays, so the next effect tries to switch on
        // again.
        this.demand.clear();
        await this.clearRuntime();
      }
      return failed(
        pick(
          `enableCustomVideoProcess 失败: ${codeText(code)}`,
          `Beauty could not be set: ${codeText(code)}`,
        ),
      );
    } catch (error) {
      logFailure('[LiveService] setAnchorBeautyProcessingEnabled 异常', error);
      return failed(wordsFor(error));
    }
  }

  private async changeEffect(id: LiveBeautyEffectId, value: number): Promise<LiveMediaResult> {
    try {
      const profile = await this.deviceProfile();
      if (!supportsEffect(profile, id)) {
        Log.w(
          `[LiveService] 当前设备性能策略禁止下发美颜效果 effectId=${id} level=${profile.rawLevel ?? 'unknown'}`,
        );
        return failed(pick('当前设备性能等级不支持该美颜能力', 'This phone doesn’t support this effect'));
      }
      // Nothing is sent or added to the demand here, yet the answer is success.
      if (!this.isDesired) {
        Log.i(`[LiveService] 美颜未开启，仅保留参数 effectId=${id}`);
        return succeeded;
      }
      if (!this.isActive) {
        Log.i('[LiveService] 美颜处理链已中断，重新开启');
        // Switching on also sends the effects already in use; the new one follows below.
        const result = await this.setEnabled(true);
        if (!result.success) return result;
      }
      return await this.apply(id, value);
    } catch (error) {
      logFailure('[LiveService] setAnchorBeautyEffectValue 异常', error);
      return failed(wordsFor(error));
    }
  }

  /** The pusher has lost its ground, and the engine with it. The next effect builds it up again. */
  markInterruptedByGlContext(): void {
    if (!this.isActive && !this.isDesired) return;
    Log.w(
      `[LiveService] 推流 GL 上下文销毁，标记美颜处理链需重建 desired=${this.isDesired} wasActive=${this.isActive}`,
    );
    // `isActive` turns false before the first wait inside, so the next call sees it at once. The
    // demand is left alone, as the effects are to come back.
    void this.stopProcessing();
  }

  /** The pusher has ground again. Until then viewers see the anchor as the camera does. */
  async resumeAfterGlContext(): Promise<void> {
    // With no effect in use there is nothing to show, and the next effect builds the chain up
    // anyway.
    if (this.isDesired && !this.isActive && this.demand.shouldProcessFrames) await this.setEnabled(true);
  }

  /** The push or the preview has ended. */
  async disableIfNeeded(): Promise<void> {
    const pusher = this.currentPusher();
    // Read before `stopProcessing` resets it; a pusher that was never switched on needn't be
    // switched off.
    const wasActive = this.isActive;
    this.isDesired = false;
    this.demand.clear();
    await this.stopProcessing();
    if (!wasActive || !pusher) return;
    try {
      const code = await pusher.enableCustomVideoProcess(false);
      if (code !== SUCCESS) Log.w(`[LiveService] enableCustomVideoProcess(关) code=${code}`);
    } catch (error) {
      logFailure('[LiveService] 关闭自定义美颜处理异常', error);
    }
  }

  private async apply(id: LiveBeautyEffectId, value: number): Promise<LiveMediaResult> {
    if (this.creationFailure)
      return failed(
        pick(
          `腾讯特效 XMagic 创建失败：${this.creationFailure}`,
          `Beauty could not start: ${this.creationFailure}`,
        ),
      );
    const effect = tencentBeautyEffect(id, value);
    try {
      // With nothing in use so far, `whiten` at 60 first wakes the processing, is then sent, and
      // only then enters the demand.
      if (value !== 0) await this.setPaused(false);
      Log.i(
        `[LiveService] setEffect name=${effect.name} value=${effect.value} path=${effect.resourcePath ?? '<none>'}`,
      );
      await this.bridge.invoke(channel, 'setEffect', effect);
      // Only after the host has taken the effect, so that a failed one isn't restored later.
      this.demand.update(id, value);
      return succeeded;
    } catch (error) {
      logFailure('[LiveService] setAnchorBeautyEffect 异常', error);
      return failed(wordsFor(error));
    } finally {
      // Runs after a failure too: if the first effect fails, the demand is still empty and
      // processing pauses again.
      await this.setPaused(!this.demand.shouldProcessFrames);
    }
  }

  private ensureResources(): Promise<boolean> {
    // Calls that overlap share one preparation.
    return this.isPrepared ? Promise.resolve(true) : this.preparing.run('resources', () => this.prepare());
  }

  private async prepare(): Promise<boolean> {
    try {
      Log.i(`[LiveTencentEffect] XMagic 资源目录: ${resourceFolder}`);
      this.isPrepared = await withTimeOut(this.initialize(), MOST_PREPARING_MS);
      if (!this.isPrepared) Log.w('[LiveTencentEffect] initXmagic 未成功');
      else this.noteResources().catch((error) => logFailure('[LiveTencentEffect] 资源版本未记录', error));
      return this.isPrepared;
    } catch (error) {
      // Without an engine there is nothing to prepare.
      if (error instanceof HostUnsupportedError) return true;
      logFailure('[LiveTencentEffect] 资源初始化异常', error);
      return false;
    }
  }

  private async initialize(): Promise<boolean> {
    await this.bridge.invoke(channel, 'setResourcePath', { path: resourceFolder });
    return this.bridge.invoke(channel, 'initXmagic');
  }

  private async deviceProfile(): Promise<LiveBeautyDeviceProfile> {
    this.profile ??= await this.readProfile();
    return this.profile;
  }

  private async readProfile(): Promise<LiveBeautyDeviceProfile> {
    try {
      const raw = await withTimeOut(this.bridge.invoke(channel, 'getDeviceLevel'), MOST_CHANGE_MS);
      // Level 4 gives the high class and level 2 the low one; 0 or 6 falls back to the low profile
      // without a number.
      const profile = profileOfLevel(raw);
      Log.i(
        `[LiveService] 腾讯特效设备等级 raw=${raw} resolved=${profile.rawLevel ?? 'fallback-low'} normalMode=${profile.deviceClass === 'low'}`,
      );
      return profile;
    } catch (error) {
      Log.w(`[LiveService] 腾讯特效设备等级获取失败，按低端机高性能模式降级 ${failureText(error)}`);
      return lowProfile;
    }
  }

  private async configure(): Promise<void> {
    const { bridge } = this;
    this.creationFailure = null;
    // Forgets what the engine was told, so that the next pause state is sent in any case.
    this.isPaused = null;
    const { rawLevel, deviceClass } = await this.deviceProfile();
    const mode = deviceClass === 'high' ? '1' : '0';
    Log.i(`[LiveService] 配置腾讯特效模式 level=${rawLevel ?? 'unknown'} effectMode=${mode}`);
    await bridge.invoke(channel, 'setEffectMode', { mode });
    // Otherwise each configuring would add another pair of listeners, and one event would set up
    // the engine several times.
    this.stopListening();
    // Listening starts before the calls below, so an event that comes during them is heard.
    this.stopHearing = [
      bridge.listen(channel, 'onCreated', () => {
        const setUp = async () => {
          await bridge.invoke(channel, 'enableEnhancedMode');
          await this.applyPerformancePolicy();
          await this.restoreEffects();
        };
        // Nobody waits for an event's work, so its failure has to be caught here.
        setUp().catch((error) => logFailure('[LiveService] 腾讯特效模式未恢复', error));
      }),
      bridge.listen(channel, 'onCreateFailed', ({ message, code }) => {
        this.creationFailure = `${message} (code=${code})`;
        Log.e(`[LiveService] 腾讯特效 XMagic 创建失败: ${this.creationFailure}`);
      }),
    ];
    await bridge.invoke(channel, 'enableEnhancedMode');
    await bridge.invoke(channel, 'resume');
    await this.applyPerformancePolicy();
  }

  /** An engine that has begun anew knows nothing of them. */
  private async restoreEffects(): Promise<void> {
    // The getter hands out a copy, so effects changed during the waits don't disturb this loop.
    for (const [id, value] of this.demand.effects)
      await this.bridge.invoke(channel, 'setEffect', tencentBeautyEffect(id, value));
  }

  private async applyPerformancePolicy(): Promise<void> {
    for (const feature of ['ai.segmentation.skin.enable', 'ai.segmentation.faceBlock.enable'])
      await this.bridge.invoke(channel, 'setFeatureEnabled', { feature, enable: false });
    // Without this, `setPaused` would skip a value that an engine begun anew has not heard.
    this.isPaused = null;
    await this.setPaused(!this.demand.shouldProcessFrames);
  }

  private async setPaused(isPaused: boolean): Promise<void> {
    if (isPaused === this.isPaused) return;
    // Noted before the call, so the same value asked for meanwhile isn't sent twice.
    this.isPaused = isPaused;
    Log.i(`[LiveService] 腾讯特效逐帧处理 paused=${isPaused}`);
    await this.bridge.invoke(channel, 'setProcessingPaused', { isPaused });
  }

  /** Tries once more when the engine wasn't there yet. */
  private async enableProcessing(pusher: V2TXLivePusher, isEnabled: boolean): Promise<number> {
    try {
      return await pusher.enableCustomVideoProcess(isEnabled);
    } catch (error) {
      // Only switching on is tried again, and only once; a second failure goes to the caller.
      if (!isEnabled || !isNotThereYet(error)) throw error;
      Log.w('[LiveService] enableCustomVideoProcess 首次失败，重建运行时后重试');
      this.isActive = false;
      await this.configure();
      return pusher.enableCustomVideoProcess(true);
    }
  }

  private async stopProcessing(): Promise<void> {
    this.isActive = false;
    await this.clearRuntime().catch((error) => logFailure('[LiveService] 美颜运行时未清理', error));
  }

  private async clearRuntime(): Promise<void> {
    this.isPaused = null;
    this.creationFailure = null;
    this.stopListening();
    try {
      // Sent past `setPaused`, so `isPaused` stays null and the next state is sent whatever it is.
      await this.bridge.invoke(channel, 'setProcessingPaused', { isPaused: true });
      await this.bridge.invoke(channel, 'pause');
    } catch (error) {
      // Where the host has no engine, there is nothing to pause.
      if (!(error instanceof HostUnsupportedError)) throw error;
    }
  }

  private stopListening(): void {
    for (const stop of this.stopHearing) stop();
    this.stopHearing = [];
  }
}

/**
 * Looks through the code and the text together, since either may carry the sign.
 */
const isNotThereYet = (error: unknown): boolean =>
  notThereYet.some((part) => `${(error as { code?: string }).code} ${failureText(error)}`.includes(part));

function wordsFor(error: unknown): string {
  if (error instanceof HostUnsupportedError)
    return pick('当前平台不支持 TencentEffectApi', 'Beauty isn’t available on this phone');
  return isNotThereYet(error)
    ? pick(
        '美颜处理链未就绪，请关闭后重开美颜或重新进入直播间',
        'Beauty isn’t ready. Switch it off and on again, or enter the room again.',
      )
    : failureText(error);
}

/** An engine that doesn't answer must not keep the panel, or the way to a broadcast, waiting. */
const inTime = (change: Promise<LiveMediaResult>): Promise<LiveMediaResult> =>
  withTimeOut(change, MOST_CHANGE_MS).catch((error) => failed(failureText(error)));
