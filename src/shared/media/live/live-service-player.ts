import { nextFrame } from '@/core/async/after-frame';
import { type Deferred, deferred } from '@/core/async/deferred';
import { SerialQueue } from '@/core/async/serial-queue';
import { SingleFlight } from '@/core/async/single-flight';
import { sleep } from '@/core/async/sleep';
import { TimeOutError, withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import { nativeViewsChannel } from '@/host/channels/native-views';
import type { HostBridge } from '@/host/host-bridge';
import { AudiencePull, type PullView } from './audience-pull';
import { AudiencePullNews } from './audience-pull-lifecycle';
import { failed, type LiveMediaResult, succeeded, superseded } from './live-media-result';
import { isSameSource } from './live-playback-source';
import { act, LiveServicePlayerContinuity } from './live-service-player-continuity';
import { codeOf, codeText, failureText, logFailure, SUCCESS } from './native-code';
import { V2TXLivePlayer } from './v2-tx-live-player';

const MOST_CALL_MS = 2000;
const MOST_START_MS = 8000;
/** The view has its final size only some moments after the stream began. */
const BIND_AGAIN_MS = 80;
const CACHE_SECONDS = 1;

interface Wish {
  /** Empty when nothing is to be pulled. */
  url: string;
  /** Nothing for now, and the last picture stays. */
  readonly isHeld: boolean;
  /** Whoever leaves doesn't wait for a stream that still begins. */
  readonly overtaken: Deferred<LiveMediaResult>;
}

const wishFor = (url: string, isHeld = false): Wish => ({ url, isHeld, overtaken: deferred() });

/**
 * The viewer's side: one stream in one view. It keeps the last picture while a stream is changed or comes back, notices
 * when nothing moves any more, and tells how the pull is doing. What to do about it is decided by the room.
 *
 * The newest wish, pull and view count: a step that finds another one in its place gives up.
 */
export class LiveServicePlayer {
  readonly news = new AudiencePullNews();
  readonly continuity = new LiveServicePlayerContinuity(() => this.player);
  private wish = wishFor('');
  /** Also one that is over, as long as its picture may be seen. */
  private pull: AudiencePull | null = null;
  private view: PullView | null = null;
  private player: V2TXLivePlayer | null = null;
  private retirement = Promise.resolve();
  private readonly creations = new SingleFlight();
  private readonly starts = new SingleFlight<AudiencePull>();
  private readonly operations = new SerialQueue();
  private readonly binds = new SerialQueue();

  constructor(private readonly bridge: HostBridge) {}

  /** Joins a pull of the same stream that runs. `fromEdge`: begins anew at the newest picture, whatever runs. */
  start(url: string, fromEdge = false): Promise<LiveMediaResult> {
    const wasHeld = this.wish.isHeld;
    const wish = this.overtake(wishFor(url.trim()));
    return this.operations.add(async () => {
      if (wish !== this.wish) return superseded;
      if (!wish.url) return failed('拉流地址为空');
      try {
        return await this.startPull(wish, fromEdge, wasHeld);
      } catch (error) {
        logFailure('[LiveService] startAudiencePull 异常', error);
        return failed(failureText(error));
      }
    });
  }

  stop(): Promise<LiveMediaResult> {
    this.overtake(wishFor(''));
    this.pull?.end();
    const { view } = this;
    return this.operations.add(async () => {
      const { player } = this;
      this.pull = null;
      if (player) {
        await this.continuity.clear(player, '清理画面');
        await this.retire(player);
      } else {
        await this.retirement;
        this.continuity.forget();
        if (view) await act('清理已退休画面', () => this.clearView(view.id));
      }
      return succeeded;
    });
  }

  /** Nothing is pulled any more, and the last picture stays. */
  suspendPreservingFrame(): Promise<LiveMediaResult> {
    if (this.wish.isHeld) return this.operations.add(() => succeeded);
    this.overtake(wishFor(this.wish.url, true));
    this.pull?.end();
    return this.operations.add(async () => {
      await this.continuity.freeze();
      if (this.player) await this.stopPlay(this.player);
      return succeeded;
    });
  }

  /** A renewed address of the same stream; another stream's is refused. Nothing is interrupted. */
  updateCredential(url: string): boolean {
    const renewed = url.trim();
    if (!this.wish.url || !isSameSource(this.wish.url, renewed)) return false;
    this.wish.url = renewed;
    this.pull?.renew(renewed);
    return true;
  }

  bindSurface(viewId: number): Promise<void> {
    const view = { id: viewId, isBound: false };
    this.view = view;
    return this.binds.add(async () => {
      if (view !== this.view) return;
      try {
        const player = await this.ensurePlayer();
        if (view !== this.view) return;
        const code = await withTimeOut(player.setRenderViewID(viewId), MOST_CALL_MS);
        if (view !== this.view) return;
        if (code === SUCCESS) {
          view.isBound = true;
          void this.playInView(player, view);
          return;
        }
        Log.w(`[LiveService] 拉流视图绑定失败 viewId=${viewId} code=${code}`);
      } catch (error) {
        logFailure(`[LiveService] 拉流视图绑定失败 viewId=${viewId}`, error);
      }
      if (view !== this.view) return;
      this.pull?.tellRecovering();
      // Perhaps the host has never made this player: the next start gets another one.
      this.continuity.forget();
      if (this.player) await this.retire(this.player);
    });
  }

  unbindSurface(viewId: number): void {
    const current = this.view?.id ?? null;
    if (viewId === current) this.view = null;
    else Log.i(`[LiveService] 拉流忽略旧 surface 解绑 disposeViewId=${viewId} currentViewId=${current}`);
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

  private overtake(wish: Wish): Wish {
    this.wish.overtaken.resolve(superseded);
    this.wish = wish;
    return wish;
  }

  private async startPull(wish: Wish, fromEdge: boolean, wasHeld: boolean): Promise<LiveMediaResult> {
    const player = await this.ensurePlayer();
    if (wish !== this.wish) return superseded;
    const { pull } = this;
    const isOtherStream = pull !== null && !isSameSource(pull.url, wish.url);
    if (pull && (isOtherStream || fromEdge || wasHeld || pull.hasFailed)) {
      if (!isOtherStream) {
        if (!(await this.holdPicture(player, pull))) return failed('画面保护尚未就绪，保留当前画面等待恢复');
        if (wish !== this.wish) return superseded;
      }
      // What was held has been stopped already.
      const isToStop = pull.isStarted || (this.view?.isBound && !wasHeld);
      pull.end();
      if (isOtherStream) await this.continuity.clear(player, '清理画面');
      if (isToStop) await this.stopPlay(player);
      if (isOtherStream) await this.continuity.startAfresh(player);
      await this.setCachePolicy(player);
      if (wish !== this.wish) return superseded;
    }

    if (pull?.isStarted) {
      pull.renew(wish.url);
      return this.startedResult(pull);
    }
    const next =
      pull?.stage === 'opening' ? pull : new AudiencePull(this.news, this.continuity, () => this.view);
    this.pull = next;
    next.open(wish.url);
    await this.binds.idle();
    // After the native player has changed: whoever shows the view doesn't bind it again.
    if (this.view && !this.view.isBound) await this.bindSurface(this.view.id);
    if (wish !== this.wish) return superseded;
    return this.view?.isBound
      ? Promise.race([this.tryStart(), wish.overtaken.promise])
      : this.startedResult(next);
  }

  private startedResult(pull: AudiencePull): LiveMediaResult {
    return { ...succeeded, sessionId: pull.id, playerHandle: this.view?.id ?? null };
  }

  /** Once there are an address and a view. A second caller joins the first. */
  private async tryStart(): Promise<LiveMediaResult> {
    const { player, pull } = this;
    if (!player || !pull || pull.stage === 'over') return superseded;
    if (pull.stage !== 'opening') return this.startedResult(pull);
    return this.starts.run(pull, () => this.play(player, pull));
  }

  private async play(player: V2TXLivePlayer, pull: AudiencePull): Promise<LiveMediaResult> {
    try {
      const code = await withTimeOut(player.startLivePlay(pull.url), MOST_START_MS);
      if (pull.stage === 'over') return superseded;
      if (code === SUCCESS) {
        pull.started();
        return this.startedResult(pull);
      }
      Log.w(`[LiveService] startLivePlay 失败: ${codeText(code)}`);
      pull.refused(code);
      return failed(`startLivePlay 失败: ${codeText(code)}`);
    } catch (error) {
      logFailure('[LiveService] startLivePlay 异常', error);
      if (pull.stage === 'over') return superseded;
      pull.refused(null);
      await this.retire(player);
      return failed(failureText(error));
    }
  }

  private async playInView(player: V2TXLivePlayer, view: PullView): Promise<void> {
    await nextFrame();
    if (view !== this.view) return;
    const { success } = await this.tryStart();
    if (!success) return;
    await sleep(BIND_AGAIN_MS);
    if (view !== this.view) return;
    const code = await withTimeOut(player.setRenderViewID(view.id), MOST_CALL_MS).catch(() => -1);
    if (code === SUCCESS || view !== this.view) return;
    Log.w(`[LiveService] 拉流布局后补绑 setRenderViewID: ${codeText(code)}`);
    view.isBound = false;
    this.pull?.tellRecovering();
  }

  /** Answers false when the picture can't be held. In the end another player takes this one's place. */
  private async holdPicture(player: V2TXLivePlayer, pull: AudiencePull): Promise<boolean> {
    const { continuity } = this;
    const isHeld = await pull.stall();
    if (isHeld && !continuity.isStuck) return true;
    if (isHeld || continuity.failures > 1) {
      pull.end();
      await continuity.cover(player);
      await this.retire(player);
    }
    return false;
  }

  private async ensurePlayer(): Promise<V2TXLivePlayer> {
    await this.retirement;
    return this.player ?? this.creations.run('player', () => this.create());
  }

  private async create(): Promise<V2TXLivePlayer> {
    const creating = V2TXLivePlayer.create(this.bridge);
    const player = await withTimeOut(creating, MOST_CALL_MS).catch((error) => {
      if (error instanceof TimeOutError) creating.then((late) => late.destroy()).catch(() => {});
      throw error;
    });
    const { isSilenced } = this.continuity;
    await this.continuity.inherit(player);
    await this.setCachePolicy(player);
    await withTimeOut(player.setRenderFillMode(), MOST_CALL_MS).catch((error) =>
      Log.w(`[LiveService] setRenderFillMode ${failureText(error)}`),
    );
    player.addListener((type, params) => this.pull?.hear(type, params));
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

  private async stopPlay(player: V2TXLivePlayer): Promise<void> {
    try {
      const code = await withTimeOut(player.stopPlay(), MOST_CALL_MS);
      if (code !== SUCCESS) Log.w(`[LiveService] 切流前 stopPlay code=${code}`);
    } catch (error) {
      Log.w(`[LiveService] 切流前 stopPlay 超过 2s，放弃等待 ${failureText(error)}`);
    }
  }

  /** No other player is made before this one has ended. */
  private async retire(player: V2TXLivePlayer): Promise<void> {
    if (player !== this.player) return;
    this.player = null;
    this.pull?.end();
    this.view &&= { id: this.view.id, isBound: false };
    this.retirement = this.destroy(player);
    await this.retirement;
  }

  private async destroy(player: V2TXLivePlayer): Promise<void> {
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

  private async clearView(viewId: number): Promise<number> {
    try {
      return await codeOf(this.bridge.invoke(nativeViewsChannel, 'clearVideoFrame', { viewId }), -6);
    } catch {
      // A host without this call leaves nothing behind in its views.
      return SUCCESS;
    }
  }
}
