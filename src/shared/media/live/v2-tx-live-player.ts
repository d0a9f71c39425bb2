/*
 * Drives one player of the host by messages that carry its identifier. `create` starts hearing
 * events before it asks the host for the player; after that each operation sends a call, and
 * `codeOf` turns a null answer or an error from the host into a number, while errors of other
 * kinds reject. Events come back on the same channel and reach the listeners until `destroy`. The
 * two flags are kept here from the calls made and their answers, not from events.
 */
import { Log } from '@/core/log/log';
import { liveCloudManagerChannel } from '@/host/channels/live-cloud-manager-channel';
import { liveCloudPlayerChannel } from '@/host/channels/live-cloud-player';
import type { HostBridge } from '@/host/host-bridge';
import { codeOf, failureText, SUCCESS } from './native-code';
import { newIdentifier } from './new-identifier';

/**
 * Both the listener's type and the check at run time come from this list: an event whose name
 * isn't in it is dropped without a word.
 */
const eventTypes = [
  'onError',
  'onWarning',
  'onVideoResolutionChanged',
  'onConnected',
  'onVideoPlaying',
  'onAudioPlaying',
  'onVideoLoading',
  'onAudioLoading',
  'onPlayoutVolumeUpdate',
  'onStatisticsUpdate',
  'onSnapshotComplete',
  'onRenderVideoFrame',
  'onReceiveSeiMessage',
  'onPictureInPictureStateUpdate',
] as const;

export type V2TXLivePlayerListenerType = (typeof eventTypes)[number];
type Listener = (type: V2TXLivePlayerListenerType, params: unknown) => void;

const channel = liveCloudPlayerChannel;
/** What the calls that hold a picture answer when the host says nothing. */
const NO_FRAME_RESULT = -6;

/** One of the host's players. Each operation answers the SDK's code. */
export class V2TXLivePlayer {
  /** Its picture stands still. The host may say so long after it was asked to hold it. */
  isFrozen = false;
  /** It was told to pause, and hasn't gone on since. */
  isPaused = false;
  private readonly identifier = newIdentifier();
  private readonly listeners = new Set<Listener>();
  private readonly stopHearing: () => void;

  private constructor(private readonly bridge: HostBridge) {
    // The event names the player it belongs to, so each player has to sort out its own by
    // identifier.
    this.stopHearing = bridge.listen(channel, 'onPlayerListener', ({ identifier, type, params }) => {
      const known = eventTypes.find((name) => name === type);
      // The set is copied before the round, so a listener that adds another or destroys the player
      // doesn't change who is told of this event.
      if (identifier === this.identifier && known)
        for (const tell of [...this.listeners]) tell(known, params);
    });
  }

  static async create(bridge: HostBridge): Promise<V2TXLivePlayer> {
    const player = new V2TXLivePlayer(bridge);
    const { identifier } = player;
    // The code isn't passed on: when the host reports an error, `codeOf` logs it and the caller
    // still gets a player.
    await codeOf(bridge.invoke(liveCloudManagerChannel, 'createNativePlayer', { identifier }), -2);
    return player;
  }

  /** Nobody waits for it. */
  destroy(): void {
    // Hearing ends before the host is asked, so whatever it still sends while it takes the player
    // down reaches nobody.
    this.listeners.clear();
    this.stopHearing();
    const { identifier } = this;
    this.bridge
      .invoke(liveCloudManagerChannel, 'destroyNativePlayer', { identifier })
      .catch((error) => Log.w(`[V2TXLivePlayer] destroyNativePlayer ${failureText(error)}`));
  }

  addListener(listener: Listener): void {
    this.listeners.add(listener);
  }

  startLivePlay(url: string): Promise<number> {
    return codeOf(this.bridge.invoke(channel, 'startLivePlay', { identifier: this.identifier, url }));
  }

  stopPlay(): Promise<number> {
    return codeOf(this.bridge.invoke(channel, 'stopPlay', { identifier: this.identifier }));
  }

  setRenderViewID(id: number): Promise<number> {
    return codeOf(this.bridge.invoke(channel, 'setRenderView', { identifier: this.identifier, id }));
  }

  /** Fills the view and cuts what stands out. */
  setRenderFillMode(): Promise<number> {
    return codeOf(this.bridge.invoke(channel, 'setRenderFillMode', { identifier: this.identifier, mode: 0 }));
  }

  /** In seconds. */
  setCacheParams(least: number, most: number): Promise<number> {
    const { identifier } = this;
    // The times travel as text with one decimal: 1 and 5 become "1.0" and "5.0".
    const [minTime, maxTime] = [least.toFixed(1), most.toFixed(1)];
    return codeOf(this.bridge.invoke(channel, 'setCacheParams', { identifier, minTime, maxTime }));
  }

  /** From 0 to 100. */
  setPlayoutVolume(volume: number): Promise<number> {
    return codeOf(this.bridge.invoke(channel, 'setPlayoutVolume', { identifier: this.identifier, volume }));
  }

  pauseVideo(): Promise<number> {
    // Set before the host answers and kept even if the call fails, since it records what was asked
    // for. Only a successful `resumeVideo` takes it back.
    this.isPaused = true;
    return codeOf(this.bridge.invoke(channel, 'pauseVideo', { identifier: this.identifier }));
  }

  async resumeVideo(): Promise<number> {
    const code = await codeOf(this.bridge.invoke(channel, 'resumeVideo', { identifier: this.identifier }));
    if (code === SUCCESS) this.isPaused = false;
    return code;
  }

  async freezeVideoFrame(): Promise<number> {
    const answer = this.bridge.invoke(channel, 'freezeVideoFrame', { identifier: this.identifier });
    const code = await codeOf(answer, NO_FRAME_RESULT);
    // Any other code, -6 for no answer included, leaves the flag as it was; `releaseVideoFrame`
    // clears it by the same rule.
    if (code === SUCCESS) this.isFrozen = true;
    return code;
  }

  async releaseVideoFrame(): Promise<number> {
    const answer = this.bridge.invoke(channel, 'releaseVideoFrame', { identifier: this.identifier });
    const code = await codeOf(answer, NO_FRAME_RESULT);
    if (code === SUCCESS) this.isFrozen = false;
    return code;
  }

  clearVideoFrame(): Promise<number> {
    const { identifier } = this;
    // `isFrozen` stays as it is, whatever the answer.
    return codeOf(this.bridge.invoke(channel, 'clearVideoFrame', { identifier }), NO_FRAME_RESULT);
  }

  setFrameRetentionEnabled(enabled: boolean): Promise<number> {
    const { identifier } = this;
    return codeOf(
      this.bridge.invoke(channel, 'setFrameRetentionEnabled', { identifier, enabled }),
      NO_FRAME_RESULT,
    );
  }

  enablePictureInPicture(enable: boolean): Promise<number> {
    const { identifier } = this;
    return codeOf(this.bridge.invoke(channel, 'enablePictureInPicture', { identifier, enable }));
  }
}
