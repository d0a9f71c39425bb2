/*
 * Drives one `LivePusher` by calls that answer 0, or a negative number when something was refused,
 * and sends its events to the device as 'onPusherListener' messages. From construction on,
 * switches of the device act on the pusher too: a cut, a slower uplink, a lost camera. Looks pass
 * a gate, since `setLook` hands them on only while `processPictures` has them switched on. Encoder
 * settings become an upright profile of limited size before the pusher gets them.
 */
import {
  type EncoderSettings,
  liveCloudPusherChannel,
  videoResolutions,
} from '../../channels/live-cloud-pusher';
import type { StandInDevice } from '../stand-in';
import { beautyEngine } from './beauty-engine';
import { LivePusher } from './live-pusher';
import { showInView } from './native-view';
import type { PictureLook } from './picture-look';
import type { PushEvent } from './push-worker';
import { relayAddress } from './relay-address';
import type { VideoProfile } from './video-profile';

/**
 * The listener gets these as strings, unlike the numeric codes of warnings and errors.
 */
const statusCodes = { disconnected: '0', connecting: '1', connected: '2', reconnecting: '3' } as const;
const NETWORK_BUSY = 1101;
/** A computer that encodes by itself can't keep up with more pixels when it has other things to do. */
const MOST_SHORT_SIDE = 360;

/** A pusher as the live SDK has them, with its answers and events. */
export class NativePusher {
  private readonly pusher = new LivePusher((event) => this.hear(event));

  private isProcessed = false;

  constructor(
    private readonly identifier: string,
    private readonly device: StandInDevice,
  ) {
    const { pusher } = this;
    this.obey('media.is-cut', false, (isCut) => pusher.cut(isCut));
    this.obey('media.uplink', 0, (speed) => pusher.slowDown(speed));
    this.obey('media.is-camera-lost', false, (isLost) => pusher.loseCamera(isLost));
    this.obey('media.is-context-lost', false, (isLost) =>
      this.tell(isLost ? 'onGLContextDestroyed' : 'onGLContextCreated'),
    );
  }

  async startCamera(isFront: boolean): Promise<number> {
    return this.open(() => this.pusher.startCamera(isFront));
  }

  async startMicrophone(): Promise<number> {
    return this.open(() => this.pusher.startMicrophone());
  }

  stopCamera(): number {
    this.pusher.stopCamera();
    return 0;
  }

  stopMicrophone(): number {
    this.pusher.stopMicrophone();
    return 0;
  }

  start(url: string): number {
    if (!URL.canParse(url)) return -2;
    this.pusher.push(relayAddress(url, this.device.switches));
    return 0;
  }

  stop(): number {
    this.pusher.push(null);
    return 0;
  }

  setQuality(settings: EncoderSettings): number {
    // A resolution number that the channel's table doesn't have gives null, and the profile set
    // before stays in use.
    const profile = profileOf(settings);
    if (!profile) return -2;
    this.pusher.setProfile(profile);
    return 0;
  }

  showIn(viewId: number): number {
    return showInView(this.pusher.element, viewId) ? 0 : -2;
  }

  leaveView(): number {
    // Out of the page the video stops; `showInView` plays it again when it next puts it into a
    // view.
    this.pusher.element.remove();
    return 0;
  }

  mirror(isMirrored: boolean): number {
    // Turns only the element on this page. The frames themselves aren't changed by it.
    this.pusher.element.style.transform = isMirrored ? 'scaleX(-1)' : '';
    return 0;
  }

  /** Only a prepared engine has anything to do with the picture. */
  processPictures(isWanted: boolean): number {
    if (isWanted && !beautyEngine.isPrepared) return -1;
    // Set before `show()`, so that a look which comes in answer to it meets the new value.
    this.isProcessed = isWanted;
    beautyEngine.show();
    return 0;
  }

  /** `shapes`: what is done to a face, in words. */
  setLook(look: PictureLook | null, shapes: readonly string[]): void {
    // The flag is read at the moment of the call: a look given while it is false goes on as null
    // and isn't kept for later.
    this.pusher.setLook(this.isProcessed ? look : null);
    this.pusher.setCaption(this.isProcessed ? shapes : []);
  }

  private async open(start: () => Promise<void>): Promise<number> {
    try {
      await start();
      return 0;
    } catch {
      return -1;
    }
  }

  /**
   * Follows a switch and also acts on a value it has already. The fallback counts as the resting
   * state and isn't acted on at the start: an uplink of 0 does nothing, one of 800 calls
   * `slowDown(800)` at once.
   */
  private obey<T>(name: string, fallback: T, act: (value: T) => void): void {
    const { switches } = this.device;
    switches.listen(name, fallback, act);
    const now = switches.get(name, fallback);
    if (now !== fallback) act(now);
  }

  /**
   * The kinds of event are told apart by the key they carry. What is left at the end is `ended`,
   * whose number is sent negated: 3 becomes -3.
   */
  private hear(event: PushEvent): void {
    if ('state' in event) this.tell('onPushStatusUpdate', { status: statusCodes[event.state] });
    else if ('first' in event)
      this.tell(event.first === 'picture' ? 'onCaptureFirstVideoFrame' : 'onCaptureFirstAudioFrame');
    else if ('statistics' in event) this.tell('onStatisticsUpdate', event.statistics);
    else if ('isBusy' in event) this.tell('onWarning', { code: NETWORK_BUSY, message: 'network busy' });
    else this.tell('onError', { errCode: -event.ended, errMsg: 'the relay takes no more' });
  }

  private tell(type: string, params: unknown = {}): void {
    this.device.tell(liveCloudPusherChannel, 'onPusherListener', {
      identifier: this.identifier,
      type,
      params,
    });
  }
}

/**
 * The size is read from the resolution's name, long side first, and turned upright. A name of
 * '1280x720' gives a scale of 360 / 720 = 0.5, so 360 wide and 640 high; '640x360' keeps its size,
 * as the scale never goes above 1. Frame rate and bitrate pass unchanged.
 */
function profileOf({
  videoResolution,
  videoFps: fps,
  videoBitrate: bitrate,
}: EncoderSettings): VideoProfile | null {
  const size = Object.entries(videoResolutions).find(([, number]) => number === videoResolution)?.[0];
  if (!size) return null;
  const [long = 0, short = 0] = size.split('x').map(Number);
  const scale = Math.min(1, MOST_SHORT_SIDE / short);
  return { width: short * scale, height: long * scale, fps, bitrate };
}
