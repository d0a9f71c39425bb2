import { CAMERA_COLOURS, CATCH_UP, KEY, PICTURE, startFrame } from './stream-frame';
import type { VideoProfile } from './video-profile';

/** Who comes later waits for the next key frame at most this long, if the relay has forgotten the last one. */
const KEY_INTERVAL_MS = 2000;
const MOST_WAITING_FRAMES = 2;

/**
 * Turns pictures into messages for the relay.
 *
 * An encoder that runs doesn't obey a new bitrate, so each profile has an encoder of its own. It takes its time to begin:
 * until its first picture is there, the old one goes on beside it.
 */
export class PictureEncoder {
  private current: ProfileEncoder | null = null;
  private next: ProfileEncoder | null = null;
  private profile: VideoProfile;
  /** Of the last picture that was sent. */
  private sentTime = 0;
  encoded = 0;
  bytes = 0;

  constructor(
    profile: VideoProfile,
    private readonly send: (frame: Uint8Array<ArrayBuffer>) => void,
  ) {
    this.profile = profile;
  }

  set(profile: VideoProfile): void {
    this.profile = profile;
    this.next?.close();
    this.next = this.current && this.start(profile);
  }

  wishKey(): void {
    this.current?.wishKey();
  }

  /** While it is, pictures are best left out before they come here: those that follow an encoded one need it. */
  get isBusy(): boolean {
    return (this.current?.waiting ?? 0) > MOST_WAITING_FRAMES;
  }

  /** The picture is this method's from now on. */
  encode(picture: VideoFrame): void {
    this.current ??= this.start(this.profile);
    if (this.next && this.next.waiting <= MOST_WAITING_FRAMES) this.next.encode(picture.clone());
    this.current.encode(picture);
  }

  close(): void {
    for (const encoder of [this.current, this.next]) encoder?.close();
    this.current = null;
    this.next = null;
  }

  private start(profile: VideoProfile): ProfileEncoder {
    const encoder = new ProfileEncoder(profile, {
      onChunk: (chunk) => this.take(encoder, chunk),
      onError: () => {
        if (encoder === this.current) this.current = null;
        if (encoder === this.next) this.next = null;
      },
    });
    return encoder;
  }

  private take(encoder: ProfileEncoder, chunk: EncodedVideoChunk): void {
    if (encoder === this.next) {
      this.current?.close();
      this.current = encoder;
      this.next = null;
    }
    if (encoder !== this.current) return;
    const { timestamp: time, type, byteLength } = chunk;
    // The first pictures of a new encoder were sent by the old one already.
    const flags = (type === 'key' ? KEY : 0) | (time <= this.sentTime ? CATCH_UP : 0) | encoder.colours;
    this.sentTime = Math.max(this.sentTime, time);
    const frame = startFrame({ kind: PICTURE, flags, time, sentAt: Date.now() }, byteLength);
    chunk.copyTo(frame.subarray(-byteLength));
    this.encoded++;
    this.bytes += frame.length;
    this.send(frame);
  }
}

interface EncoderEvents {
  readonly onChunk: (chunk: EncodedVideoChunk) => void;
  readonly onError: () => void;
}

class ProfileEncoder {
  private readonly encoder: VideoEncoder;
  private needsKey = true;
  private lastKeyAt = 0;
  /** The flag for them, or none. */
  colours = 0;

  constructor(
    private readonly profile: VideoProfile,
    { onChunk, onError: error }: EncoderEvents,
  ) {
    const { width, height, fps: framerate, bitrate } = profile;
    const output: EncodedVideoChunkOutputCallback = (chunk, about) => {
      // Told with the first picture, and whenever it changes.
      const colours = about?.decoderConfig?.colorSpace;
      if (colours) this.colours = colours.matrix === 'smpte170m' ? CAMERA_COLOURS : 0;
      onChunk(chunk);
    };
    this.encoder = new VideoEncoder({ output, error });
    this.encoder.configure({
      codec: 'vp8',
      width,
      height,
      bitrate: bitrate * 1000,
      framerate,
      latencyMode: 'realtime',
    });
  }

  get waiting(): number {
    return this.encoder.encodeQueueSize;
  }

  wishKey(): void {
    this.needsKey = true;
  }

  encode(picture: VideoFrame): void {
    const cropped = crop(picture, this.profile);
    const now = performance.now();
    const keyFrame = this.needsKey || now - this.lastKeyAt > KEY_INTERVAL_MS;
    if (keyFrame) {
      this.lastKeyAt = now;
      this.needsKey = false;
    }
    this.encoder.encode(cropped, { keyFrame });
    cropped.close();
  }

  close(): void {
    if (this.encoder.state === 'configured') this.encoder.close();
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
