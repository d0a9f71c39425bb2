/*
 * Wraps one player of the host, known by its number, behind typed calls and two streams of news.
 * `create` gets the number first and only then builds the object, which listens on the shared
 * channel and passes on what bears its own number. Every call goes through the bridge with that
 * number, and a failure reaches the caller, who has to deal with it. Times are taken in
 * milliseconds here but sent in seconds. `dispose` ends both the listening and the host's player,
 * and comes last.
 */
import { EventStream } from '@/core/async/event-stream';
import { isJsonObject, type JsonObject } from '@/core/json/json-object';
import { type VodFile, vodPlayerChannel } from '@/host/channels/vod-player';
import type { HostBridge } from '@/host/host-bridge';

const channel = vodPlayerChannel;
/**
 * Sent in place of a view's number to let go of the view.
 */
const NO_VIEW = -1;

/** One of the host's players of films. A view makes it, and the service uses it. */
export class VodPlayerController {
  /** What the player tells, with its number in "event". */
  readonly events = new EventStream<JsonObject>();
  readonly netStatus = new EventStream<JsonObject>();
  private readonly stopHearing: readonly (() => void)[];
  isDisposed = false;

  private constructor(
    private readonly bridge: HostBridge,
    private readonly playerId: number,
  ) {
    this.stopHearing = [
      bridge.listen(channel, 'onPlayerEvent', ({ playerId: id, event }) => {
        // News of all players arrives on the same channel, so another player's is dropped here,
        // and so is anything that isn't an object.
        if (id === playerId && isJsonObject(event)) this.events.emit(event);
      }),
      bridge.listen(channel, 'onNetStatus', ({ playerId: id, status }) => {
        if (id === playerId && isJsonObject(status)) this.netStatus.emit(status);
      }),
    ];
  }

  static async create(bridge: HostBridge): Promise<VodPlayerController> {
    // If the host refuses, the constructor never runs, so no listener is left behind.
    return new VodPlayerController(bridge, await bridge.invoke(channel, 'create'));
  }

  /** How it is called in logs. */
  get tag(): string {
    return `VodPlayerController#${this.playerId}`;
  }

  async dispose(): Promise<void> {
    if (this.isDisposed) return;
    // Set before the first wait, so that a second call made meanwhile returns at once. It stays
    // set if the host then fails: the release isn't tried again.
    this.isDisposed = true;
    // Listening stops before the host is asked, so nothing more is emitted while the player goes.
    for (const stop of this.stopHearing) stop();
    await this.bridge.invoke(channel, 'dispose', { playerId: this.playerId });
  }

  setPlayerView(viewId: number): Promise<void> {
    return this.bridge.invoke(channel, 'setPlayerView', { playerId: this.playerId, viewId });
  }

  leaveView(): Promise<void> {
    return this.setPlayerView(NO_VIEW);
  }

  /** How films are played here: at once, the whole picture in sight, with quick news of where they are. */
  async configure(isAutoPlay: boolean, startPosition: number): Promise<void> {
    const { bridge, playerId } = this;
    // Each setting waits for the one before. The first that fails ends the row, and those after it
    // aren't sent.
    await bridge.invoke(channel, 'setAutoPlay', { playerId, isAutoPlay });
    // 90_500 ms is sent as 90.5.
    await bridge.invoke(channel, 'setStartTime', { playerId, time: startPosition / 1000 });
    const config = { connectRetryCount: 3, progressInterval: 250 };
    await bridge.invoke(channel, 'setConfig', { playerId, config });
    await bridge.invoke(channel, 'enableHardwareDecode', { playerId, enable: true });
    await bridge.invoke(channel, 'setRenderMode', { playerId, mode: 1 });
  }

  async start(file: VodFile): Promise<void> {
    const { bridge, playerId } = this;
    // The token is cleared before each start, so none set earlier goes along with the new film.
    await bridge.invoke(channel, 'setToken', { playerId, token: null });
    await bridge.invoke(channel, 'startVodPlayWithParams', { playerId, ...file });
  }

  setRate(rate: number): Promise<void> {
    return this.bridge.invoke(channel, 'setRate', { playerId: this.playerId, rate });
  }

  addSubtitleSource(url: string, name: string, mimeType: string): Promise<void> {
    return this.bridge.invoke(channel, 'addSubtitleSource', { playerId: this.playerId, url, name, mimeType });
  }

  /** Shows this track and no other. Answers false when there is none of that name. */
  async selectSubtitles(name: string): Promise<boolean> {
    const { bridge, playerId } = this;
    const tracks = await bridge.invoke(channel, 'getSubtitleTrackInfo', { playerId });
    // Of several tracks with the same name only the first is wanted; the others are turned off
    // like the rest.
    const wanted = tracks.find((track) => track.name === name);
    // The others are turned off one by one before the wanted one is turned on, so two texts never
    // show together. If the name isn't found, all are turned off and the answer is false.
    for (const track of tracks)
      if (track !== wanted)
        await bridge.invoke(channel, 'deselectTrack', { playerId, trackIndex: track.trackIndex });
    if (wanted) await bridge.invoke(channel, 'selectTrack', { playerId, trackIndex: wanted.trackIndex });
    return wanted !== undefined;
  }

  seek(ms: number): Promise<void> {
    // Fractions are kept: 1500 ms is sent as 1.5 seconds.
    return this.bridge.invoke(channel, 'seek', { playerId: this.playerId, time: ms / 1000 });
  }

  pause(): Promise<void> {
    return this.bridge.invoke(channel, 'pause', { playerId: this.playerId });
  }

  resume(): Promise<void> {
    return this.bridge.invoke(channel, 'resume', { playerId: this.playerId });
  }

  stop(clearLastFrame: boolean): Promise<void> {
    return this.bridge.invoke(channel, 'stop', { playerId: this.playerId, clearLastFrame });
  }

  /**
   * The answer is handed on as it comes, typed unknown, so the caller has to check its shape.
   */
  getSupportedBitrates(): Promise<unknown> {
    return this.bridge.invoke(channel, 'getSupportedBitrates', { playerId: this.playerId });
  }

  getBitrateIndex(): Promise<number> {
    return this.bridge.invoke(channel, 'getBitrateIndex', { playerId: this.playerId });
  }

  setBitrateIndex(index: number): Promise<void> {
    return this.bridge.invoke(channel, 'setBitrateIndex', { playerId: this.playerId, index });
  }
}
