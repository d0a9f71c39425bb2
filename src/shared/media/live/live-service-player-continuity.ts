import { nextFrame } from '@/core/async/after-frame';
import { EventStream } from '@/core/async/event-stream';
import { SerialQueue } from '@/core/async/serial-queue';
import { withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import { failureText, SUCCESS } from './native-code';
import type { V2TXLivePlayer } from './v2-tx-live-player';

const MOST_ACTION_MS = 600;

/**
 * Keeps the last picture in sight while a stream is changed or comes back, and says whether there is any.
 *
 * `isFreezing` and `isSilenced` say what is wanted, and the player what it has. One action after another brings the second
 * to the first; each gives up when something newer is wanted.
 */
export class LiveServicePlayerContinuity {
  readonly changes = new EventStream<boolean>();
  hasFrame = false;
  /** The last picture is held, or is to be, or the cover stands in for it. */
  isFreezing = false;
  /** Something else is heard now. */
  isSilenced = false;
  /** How often in a row a picture couldn't be held. */
  failures = 0;
  /** How often in a row a held picture couldn't be let go. */
  private stuck = 0;
  private freezing: Promise<boolean> | null = null;
  private readonly actions = new SerialQueue();

  constructor(private readonly currentPlayer: () => V2TXLivePlayer | null) {}

  /** Only another player can bring this picture to life again. */
  get isStuck(): boolean {
    return this.stuck > 1;
  }

  private get loudness(): number {
    return this.isSilenced ? 0 : 100;
  }

  setAvailable(isAvailable: boolean): void {
    if (this.hasFrame === isAvailable) return;
    this.hasFrame = isAvailable;
    this.changes.emit(isAvailable);
  }

  /** Answers false when there is a picture and it can't be held. */
  freeze(): Promise<boolean> {
    const player = this.currentPlayer();
    if (!this.hasFrame || !player) return Promise.resolve(true);
    this.isFreezing = true;
    this.freezing ??= this.actions.add(() =>
      this.hold(player).finally(() => {
        this.freezing = null;
      }),
    );
    return this.freezing;
  }

  private async hold(player: V2TXLivePlayer): Promise<boolean> {
    if (player.isFrozen || !this.isFreezing) return true;
    const answer = player.freezeVideoFrame();
    const isHeld = await act('冻结画面', () => answer);
    // The host may still do it. When the stream flows again by then, nobody else would let the picture go.
    if (!isHeld) answer.then(() => this.release(() => player.isFrozen && !this.isFreezing)).catch(() => {});
    if (!this.isFreezing) return isHeld;
    this.failures = isHeld ? 0 : this.failures + 1;
    if (!isHeld) await act('暂停视频保护末帧', () => player.pauseVideo());
    await act('暂停旧流声音', () => player.setPlayoutVolume(0));
    return player.isFrozen;
  }

  /** Lets picture and sound follow the stream again. Answers false when that failed or isn't wanted any more. */
  release(isWanted: () => boolean): Promise<boolean> {
    return this.actions.add(async () => {
      const player = this.currentPlayer();
      // Whoever wants the picture held again waits behind this.
      const isCurrent = () => !this.freezing && isWanted();
      if (!player || !isCurrent()) return false;
      const isMoving =
        (!player.isFrozen || (await act('恢复实时画面', () => player.releaseVideoFrame()))) &&
        (!player.isPaused || (await act('恢复视频', () => player.resumeVideo())));
      this.stuck = isMoving ? 0 : this.stuck + 1;
      if (!isMoving || !isCurrent()) return false;
      await act('恢复声音', () => player.setPlayoutVolume(this.loudness));
      if (!isCurrent()) return false;
      this.isFreezing = false;
      return true;
    });
  }

  /** The pictures go on. */
  silence(isSilent: boolean): Promise<void> {
    this.isSilenced = isSilent;
    return this.actions.add(async () => {
      const player = this.currentPlayer();
      // A held picture is silent anyway.
      if (player && !this.isFreezing) await act('切换声音', () => player.setPlayoutVolume(this.loudness));
    });
  }

  /** For another stream: nothing of the old one is held, and it begins with its sound. */
  startAfresh(player: V2TXLivePlayer): Promise<void> {
    return this.actions.add(async () => {
      if (player.isFrozen) await act('恢复实时画面', () => player.releaseVideoFrame());
      await act('重置新源视频', () => player.resumeVideo());
      await act('重置新源声音', () => player.setPlayoutVolume(this.loudness));
      // What the host hasn't let go yet is asked again when the new stream flows.
      this.isFreezing = player.isFrozen || player.isPaused;
    });
  }

  /** The picture can't be held: the cover takes its place. */
  async cover(player: V2TXLivePlayer): Promise<void> {
    this.setAvailable(false);
    Log.w('[LiveService] 连续捕获失败，切换封面保护后重建播放器');
    await nextFrame();
    await this.clear(player, '清理失效捕获');
    this.isFreezing = true;
  }

  /** Takes the last picture away. */
  async clear(player: V2TXLivePlayer, action: '清理画面' | '清理失效捕获'): Promise<void> {
    this.forget();
    await act(action, () => player.clearVideoFrame());
  }

  /** Whatever was held belonged to a player that has gone, or to another stream. */
  forget(): void {
    this.isFreezing = false;
    this.failures = 0;
    this.stuck = 0;
    this.setAvailable(false);
  }

  /** A new player takes the old one's place in the middle of a recovery: it keeps its pictures and stays silent. */
  async inherit(player: V2TXLivePlayer): Promise<void> {
    const isSilent = this.isFreezing || this.isSilenced;
    await act('配置保帧', () => player.setFrameRetentionEnabled(true));
    if (isSilent) await act('继承冻结静音', () => player.setPlayoutVolume(0));
  }
}

/** One call that changes what is seen or heard. A failure is logged; what follows decides by the answer. */
export async function act(name: string, run: () => Promise<number>): Promise<boolean> {
  try {
    const code = await withTimeOut(run(), MOST_ACTION_MS);
    if (code !== SUCCESS) Log.w(`[LiveService] 观众${name} 未完成 code=${code}`);
    return code === SUCCESS;
  } catch (error) {
    Log.w(`[LiveService] 观众${name} 异常 ${failureText(error)}`);
    return false;
  }
}
