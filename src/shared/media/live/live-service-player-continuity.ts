import { nextFrame } from '@/core/async/after-frame';
import { EventStream } from '@/core/async/event-stream';
import { SerialQueue } from '@/core/async/serial-queue';
import { withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import { failureText, SUCCESS } from './native-code';
import type { V2TXLivePlayer } from './v2-tx-live-player';

const MOST_ACTION_MS = 600;
const LOUD = 100;

/** Keeps the last picture in sight while a stream is changed or comes back, and says whether there is any. */
export class LiveServicePlayerContinuity {
  readonly changes = new EventStream<boolean>();
  /** How often in a row a picture couldn't be held. */
  failures = 0;
  /** The last picture is held, or is to be, or the cover stands in for it. */
  isFreezing = false;
  private isAvailable = false;
  /** Whose picture stands still; it stays so until that player is told otherwise. */
  private frozen: V2TXLivePlayer | null = null;
  /** How often in a row a held picture couldn't be let go. */
  private stuck = 0;
  private isVideoPaused = false;
  private generation = 0;
  private freezing: Promise<boolean> | null = null;
  private readonly actions = new SerialQueue();
  private loudness = LOUD;

  constructor(private readonly currentPlayer: () => V2TXLivePlayer | null) {}

  get hasFrame(): boolean {
    return this.isAvailable;
  }

  /** Only another player can bring this picture to life again. */
  get isStuck(): boolean {
    return this.stuck > 1;
  }

  setAvailable(isAvailable: boolean): void {
    if (this.isAvailable === isAvailable) return;
    this.isAvailable = isAvailable;
    this.changes.emit(isAvailable);
  }

  /** Answers false when there is a picture and it can't be held. */
  freeze(): Promise<boolean> {
    const player = this.currentPlayer();
    if (!this.isAvailable || !player) return Promise.resolve(true);
    this.isFreezing = true;
    if (this.frozen === player) return Promise.resolve(true);
    this.freezing ??= this.hold(player).finally(() => {
      this.freezing = null;
    });
    return this.freezing;
  }

  private hold(player: V2TXLivePlayer): Promise<boolean> {
    const generation = ++this.generation;
    return this.actions.add(async () => {
      const freezing = player.freezeVideoFrame();
      const isHeld = await act('冻结画面', () => freezing);
      if (!isHeld) freezing.then((code) => code === SUCCESS && this.holdLate(player)).catch(() => {});
      if (isHeld) this.frozen = player;
      if (generation !== this.generation) return isHeld;
      this.failures = isHeld ? 0 : this.failures + 1;
      if (!isHeld) await this.pause(player);
      await act('暂停旧流声音', () => player.setPlayoutVolume(0));
      return isHeld;
    });
  }

  /** What the host doesn't answer in time may still happen: only a refusal says that it has changed nothing. */
  private async pause(player: V2TXLivePlayer): Promise<void> {
    const wasPaused = this.isVideoPaused;
    this.isVideoPaused = true;
    const pausing = player.pauseVideo().catch(() => -1);
    void pausing.then((code) => {
      if (code !== SUCCESS) this.isVideoPaused = wasPaused;
    });
    await act('暂停视频保护末帧', () => pausing);
  }

  /** The host has taken its time. When the stream flows again already, nobody else would let the picture go. */
  private holdLate(player: V2TXLivePlayer): void {
    this.frozen = player;
    void this.actions.add(async () => {
      if (this.isFreezing || this.frozen !== player) return;
      if (await act('恢复实时画面', () => player.releaseVideoFrame())) this.frozen = null;
    });
  }

  /** Lets picture and sound follow the stream again. Answers false when that failed or isn't wanted any more. */
  release(isWanted: () => boolean): Promise<boolean> {
    const { generation } = this;
    const player = this.currentPlayer();
    return this.actions.add(async () => {
      const isCurrent = () => generation === this.generation && player === this.currentPlayer() && isWanted();
      if (!player || !isCurrent()) return false;
      this.stuck++;
      if (this.frozen === player && !(await act('恢复实时画面', () => player.releaseVideoFrame())))
        return false;
      this.frozen = null;
      if (this.isVideoPaused && isCurrent() && !(await act('恢复视频', () => player.resumeVideo())))
        return false;
      this.stuck = 0;
      if (!isCurrent()) return false;
      this.isVideoPaused = false;
      await act('恢复声音', () => player.setPlayoutVolume(this.loudness));
      if (!isCurrent()) return false;
      this.isFreezing = false;
      return true;
    });
  }

  /** Something else is heard now. */
  get isSilenced(): boolean {
    return this.loudness === 0;
  }

  /** The pictures go on. */
  silence(isSilent: boolean): Promise<void> {
    this.loudness = isSilent ? 0 : LOUD;
    return this.actions.add(async () => {
      const player = this.currentPlayer();
      // A held picture is silent anyway.
      if (player && !this.isFreezing) await act('切换声音', () => player.setPlayoutVolume(this.loudness));
    });
  }

  /** For another stream: nothing of the old one is held, and it begins with its sound. */
  startAfresh(player: V2TXLivePlayer): Promise<void> {
    return this.actions.add(async () => {
      if (this.frozen === player) await act('恢复实时画面', () => player.releaseVideoFrame());
      this.frozen = null;
      await act('重置新源视频', () => player.resumeVideo());
      await act('重置新源声音', () => player.setPlayoutVolume(this.loudness));
    });
  }

  /** The picture can't be held: the cover takes its place. */
  async cover(player: V2TXLivePlayer): Promise<void> {
    this.setAvailable(false);
    Log.w('[LiveService] 连续捕获失败，切换封面保护后重建播放器');
    await nextFrame();
    await this.clear(player, '清理失效捕获');
    this.isFreezing = true;
    this.failures = 0;
  }

  /** Takes the last picture away. */
  async clear(player: V2TXLivePlayer, action: '清理画面' | '清理失效捕获'): Promise<void> {
    this.forget();
    await act(action, () => player.clearVideoFrame());
  }

  /** Whatever was held belonged to a player that has gone, or to another stream. */
  forget(): void {
    this.generation++;
    this.isFreezing = false;
    this.isVideoPaused = false;
    this.stuck = 0;
    this.setAvailable(false);
  }

  /** A new player takes the old one's place in the middle of a recovery: it keeps its pictures and stays silent. */
  async inherit(player: V2TXLivePlayer): Promise<void> {
    await act('配置保帧', () => player.setFrameRetentionEnabled(true));
    if (this.isFreezing || this.isSilenced) await act('继承冻结静音', () => player.setPlayoutVolume(0));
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
