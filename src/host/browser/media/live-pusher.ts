import type { PictureLook } from './picture-look';
import type { Device, PushCall, PushEvent } from './push-worker';
import PushWorker from './push-worker?worker';
import type { VideoProfile } from './video-profile';

/** The camera and the microphone of the phone, on their way to the relay and into the user's own preview. */
export class LivePusher {
  /** What the camera sees. */
  readonly element = document.createElement('video');
  private readonly worker = new PushWorker();
  private camera: MediaStreamTrack | null = null;
  private microphone: MediaStreamTrack | null = null;
  /** Null while no camera is wanted. */
  private isFront: boolean | null = null;
  /** Counts what was asked of a device, since opening one takes its time. */
  private cameraUse = 0;
  private microphoneUse = 0;

  constructor(tell: (event: PushEvent) => void) {
    this.worker.onmessage = ({ data }: MessageEvent<PushEvent>) => tell(data);
    const track = new MediaStreamTrackGenerator({ kind: 'video' });
    Object.assign(this.element, { muted: true, autoplay: true, playsInline: true });
    this.element.srcObject = new MediaStream([track]);
    this.call({ preview: track.writable }, [track.writable]);
  }

  /** A push that runs goes on with the new camera. Fails like `getUserMedia`, but for a phone that has no camera. */
  async startCamera(isFront: boolean): Promise<void> {
    const use = ++this.cameraUse;
    this.isFront = isFront;
    const track = await openDevice({
      video: {
        facingMode: isFront ? 'user' : 'environment',
        width: { ideal: 360 },
        height: { ideal: 640 },
        frameRate: { ideal: 30 },
      },
    });
    if (use !== this.cameraUse) return track?.stop();
    this.camera?.stop();
    this.camera = track;
    const camera = framesOf<VideoFrame>(track);
    this.call({ camera }, camera === 'test' ? [] : [camera]);
  }

  stopCamera(): void {
    this.cameraUse++;
    this.isFront = null;
    this.camera?.stop();
    this.camera = null;
    this.call({ camera: null });
  }

  async startMicrophone(): Promise<void> {
    const use = ++this.microphoneUse;
    const track = await openDevice({ audio: { channelCount: 1 } });
    if (use !== this.microphoneUse) return track?.stop();
    this.microphone?.stop();
    this.microphone = track;
    const microphone = framesOf<AudioData>(track);
    this.call({ microphone }, microphone === 'test' ? [] : [microphone]);
  }

  stopMicrophone(): void {
    this.microphoneUse++;
    this.microphone?.stop();
    this.microphone = null;
    this.call({ microphone: null });
  }

  push(address: string | null): void {
    this.call({ push: address });
  }

  setProfile(profile: VideoProfile): void {
    this.call({ profile });
  }

  /** Null for the picture as it is. */
  setLook(look: PictureLook | null): void {
    this.call({ look });
  }

  setCaption(caption: readonly string[]): void {
    this.call({ caption });
  }

  /** In kbit/s, 0 for as fast as it goes. */
  slowDown(uplink: number): void {
    this.call({ uplink });
  }

  /** As long as it is, nothing is sent. */
  cut(isCut: boolean): void {
    this.call({ isCut });
  }

  /** A camera that is lost gives no pictures, and is found again by itself. */
  async loseCamera(isLost: boolean): Promise<void> {
    if (isLost) this.call({ camera: null });
    else if (this.isFront !== null) await this.startCamera(this.isFront);
  }

  private call(call: PushCall, transfer: Transferable[] = []): void {
    this.worker.postMessage(call, transfer);
  }
}

/** Null where there is no such device. */
async function openDevice(wanted: MediaStreamConstraints): Promise<MediaStreamTrack | null> {
  try {
    const stream = await navigator.mediaDevices.getUserMedia(wanted);
    return stream.getTracks()[0] ?? null;
  } catch (error) {
    if ((error as Error).name === 'NotFoundError') return null;
    throw error;
  }
}

function framesOf<T extends VideoFrame | AudioData>(
  track: MediaStreamTrack | null,
): Exclude<Device<T>, null> {
  return track ? new MediaStreamTrackProcessor<T>({ track }).readable : 'test';
}
