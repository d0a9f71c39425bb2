/*
 * Drives one pusher of the host by messages that carry its identifier. `create` starts hearing
 * events, then asks the host for the pusher, and is the only way to get one. Later operations go
 * through `codeOf`, which makes -1 of a null answer or an error from the host; `create` and
 * `enableCustomVideoProcess` call the bridge directly and let such errors through. Events are
 * sorted by identifier and name before the listeners hear them.
 */
import { liveCloudManagerChannel } from '@/host/channels/live-cloud-manager-channel';
import { type EncoderSettings, liveCloudPusherChannel } from '@/host/channels/live-cloud-pusher';
import type { HostBridge } from '@/host/host-bridge';
import { HostUnsupportedError } from '@/host/host-errors';
import { codeOf } from './native-code';
import { newIdentifier } from './new-identifier';

/**
 * An event must be named here to reach a listener, and the listener's type is drawn from the same
 * list, so a new event needs only a new entry.
 */
const eventTypes = [
  'onError',
  'onWarning',
  'onCaptureFirstAudioFrame',
  'onCaptureFirstVideoFrame',
  'onMicrophoneVolumeUpdate',
  'onPushStatusUpdate',
  'onStatisticsUpdate',
  'onSnapshotComplete',
  'onGLContextCreated',
  'onProcessVideoFrame',
  'onGLContextDestroyed',
  'onSetMixTranscodingConfig',
  'onScreenCaptureStarted',
  'onScreenCaptureStopped',
  'onMusicObserverStart',
  'onMusicObserverPlayProgress',
  'onMusicObserverComplete',
] as const;

export type V2TXLivePusherListenerType = (typeof eventTypes)[number];
type Listener = (type: V2TXLivePusherListenerType, params: unknown) => void;

const channel = liveCloudPusherChannel;

/** One of the host's pushers. Each operation answers the SDK's code, -1 for none. */
export class V2TXLivePusher {
  private readonly identifier = newIdentifier();
  private readonly listeners = new Set<Listener>();

  private constructor(private readonly bridge: HostBridge) {
    bridge.listen(channel, 'onPusherListener', ({ identifier, type, params }) => {
      // Looking the name up narrows the host's text to the listed type; an unknown name gives
      // undefined and tells nobody.
      const known = eventTypes.find((name) => name === type);
      if (identifier === this.identifier && known) for (const tell of this.listeners) tell(known, params);
    });
  }

  static async create(bridge: HostBridge): Promise<V2TXLivePusher> {
    // The constructor already listens, so events sent while the host is still making the pusher
    // are heard.
    const pusher = new V2TXLivePusher(bridge);
    const { identifier } = pusher;
    try {
      // Without `codeOf`, an error the host reports rejects `create`, and the caller gets no
      // pusher that the host failed to make.
      await bridge.invoke(liveCloudManagerChannel, 'createNativePusher', { identifier, mode: 0 });
    } catch (error) {
      // A host without this call makes its pushers when they are first used.
      if (!(error instanceof HostUnsupportedError)) throw error;
    }
    return pusher;
  }

  addListener(listener: Listener): void {
    this.listeners.add(listener);
  }

  startPush(url: string): Promise<number> {
    return codeOf(this.bridge.invoke(channel, 'startPush', { identifier: this.identifier, url }));
  }

  stopPush(): Promise<number> {
    return codeOf(this.bridge.invoke(channel, 'stopPush', { identifier: this.identifier }));
  }

  startCamera(frontCamera: boolean): Promise<number> {
    // The parameter's name is also the key the host reads: `frontCamera` here, `isFrontCamera` in
    // `switchCamera`. Renaming either changes the message.
    return codeOf(this.bridge.invoke(channel, 'startCamera', { identifier: this.identifier, frontCamera }));
  }

  stopCamera(): Promise<number> {
    return codeOf(this.bridge.invoke(channel, 'stopCamera', { identifier: this.identifier }));
  }

  switchCamera(isFrontCamera: boolean): Promise<number> {
    return codeOf(
      this.bridge.invoke(channel, 'switchCamera', { identifier: this.identifier, isFrontCamera }),
    );
  }

  startMicrophone(): Promise<number> {
    return codeOf(this.bridge.invoke(channel, 'startMicrophone', { identifier: this.identifier }));
  }

  stopMicrophone(): Promise<number> {
    return codeOf(this.bridge.invoke(channel, 'stopMicrophone', { identifier: this.identifier }));
  }

  setAudioQuality(quality: number): Promise<number> {
    return codeOf(this.bridge.invoke(channel, 'setAudioQuality', { identifier: this.identifier, quality }));
  }

  setVideoQuality(settings: EncoderSettings): Promise<number> {
    // The settings lie flat beside the identifier in the message, not in an object of their own.
    return codeOf(
      this.bridge.invoke(channel, 'setVideoQuality', { identifier: this.identifier, ...settings }),
    );
  }

  setRenderViewID(id: number): Promise<number> {
    return codeOf(this.bridge.invoke(channel, 'setRenderView', { identifier: this.identifier, id }));
  }

  clearRenderView(): Promise<number> {
    return codeOf(this.bridge.invoke(channel, 'clearRenderView', { identifier: this.identifier }));
  }

  setRenderMirror(isMirrored: boolean): Promise<number> {
    // Both cases are told outright: true sends 1 and false sends 2, so turning the mirror off is a
    // call of its own kind and not a missing value.
    const mirrorType = isMirrored ? 1 : 2;
    return codeOf(
      this.bridge.invoke(channel, 'setRenderMirror', { identifier: this.identifier, mirrorType }),
    );
  }

  /** Fails where the others answer -1: the beauty engine's text says whether another try makes sense. */
  async enableCustomVideoProcess(enable: boolean): Promise<number> {
    const { identifier } = this;
    // Only a null answer becomes -1; a 0 stays 0, and an error goes on to the caller with its text
    // intact.
    return (await this.bridge.invoke(channel, 'enableCustomVideoProcess', { identifier, enable })) ?? -1;
  }
}
