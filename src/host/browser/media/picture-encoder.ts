import { KEY, PICTURE, startFrame } from './stream-frame';
import type { VideoProfile } from './video-profile';

/** Who comes later waits for the next key frame at most this long, if the relay has forgotten the last one. */
const KEY_INTERVAL_MS = 2000;
const MOST_WAITING_FRAMES = 2;

/** Turns pictures into messages for the relay. */
export class PictureEncoder {
  private encoder: VideoEncoder | null = null;
  private profile: VideoProfile;
  private needsKey = true;
  private lastKeyAt = 0;
  encoded = 0;
  bytes = 0;

  constructor(
    profile: VideoProfile,
    private readonly send: (frame: Uint8Array<ArrayBuffer>) => void,
  ) {
    this.profile = profile;
  }

  /** An encoder that runs doesn't obey a new bitrate, so the next picture begins a new one. */
  set(profile: VideoProfile): void {
    const old = this.encoder;
    this.profile = profile;
    this.encoder = null;
    this.needsKey = true;
    old?.flush().then(
      () => old.close(),
      () => {},
    );
  }

  wishKey(): void {
    this.needsKey = true;
  }

  /** While it is, pictures are best left out before they come here: those that follow an encoded one need it. */
  get isBusy(): boolean {
    return (this.encoder?.encodeQueueSize ?? 0) > MOST_WAITING_FRAMES;
  }

  /** The picture is this method's from now on. */
  encode(picture: VideoFrame): void {
    const cropped = crop(picture, this.profile);
    const now = performance.now();
    const keyFrame = this.needsKey || now - this.lastKeyAt > KEY_INTERVAL_MS;
    if (keyFrame) {
      this.lastKeyAt = now;
      this.needsKey = false;
    }
    this.encoder ??= this.start();
    this.encoder.encode(cropped, { keyFrame });
    cropped.close();
  }

  close(): void {
    if (this.encoder?.state === 'configured') this.encoder.close();
    this.encoder = null;
    this.needsKey = true;
  }

  private start(): VideoEncoder {
    const { width, height, fps, bitrate } = this.profile;
    const encoder: VideoEncoder = new VideoEncoder({
      output: (chunk) => {
        // What an encoder still had when the next one began would spoil the picture.
        if (encoder !== this.encoder && this.encoder) return;
        const flags = chunk.type === 'key' ? KEY : 0;
        const head = { kind: PICTURE, flags, time: chunk.timestamp, sentAt: Date.now() } as const;
        const frame = startFrame(head, chunk.byteLength);
        chunk.copyTo(frame.subarray(-chunk.byteLength));
        this.encoded++;
        this.bytes += frame.length;
        this.send(frame);
      },
      error: () => {
        if (encoder === this.encoder) this.close();
      },
    });
    encoder.configure({
      codec: 'vp8',
      width,
      height,
      bitrate: bitrate * 1000,
      framerate: fps,
      latencyMode: 'realtime',
    });
    return encoder;
  }
}

/**
 * The middle of the picture in the wanted shape, with the time of now. Drawing it into a canvas would take ten times as
 * long.
 */
function crop(picture: VideoFrame, { width, height }: VideoProfile): VideoFrame {
  const { x, y, width: wide, height: high } = picture.visibleRect as DOMRectReadOnly;
  const scale = Math.min(wide / width, high / height);
  const even = (length: number) => Math.floor(length / 2) * 2;
  const [cutWidth, cutHeight] = [even(width * scale), even(height * scale)];
  const cropped = new VideoFrame(picture, {
    timestamp: Date.now() * 1000,
    visibleRect: {
      x: x + even((wide - cutWidth) / 2),
      y: y + even((high - cutHeight) / 2),
      width: cutWidth,
      height: cutHeight,
    },
    displayWidth: width,
    displayHeight: height,
  });
  picture.close();
  return cropped;
}
