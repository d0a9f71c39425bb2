/** Sends one phone's picture and sound to the relay. No frame of them passes the page's own thread. */
import { LookPainter } from './look-painter';
import { PictureEncoder } from './picture-encoder';
import type { PictureLook } from './picture-look';
import { SoundEncoder } from './sound-encoder';
import { TestPicture } from './test-picture';
import { playTestTone } from './test-tone';
import { Uplink, type UplinkState } from './uplink';
import type { VideoProfile } from './video-profile';

/** A device is the stream of its frames, a test signal where there is none, or switched off. */
export type Device<T> = ReadableStream<T> | 'test' | null;

export type PushCall =
  | { readonly camera: Device<VideoFrame> }
  | { readonly microphone: Device<AudioData> }
  /** Where the phone's own user sees the picture. */
  | { readonly preview: WritableStream<VideoFrame> }
  | { readonly profile: VideoProfile }
  /** To this address, or no more. */
  | { readonly push: string | null }
  /** How the picture is changed before anybody sees it. */
  | { readonly look: PictureLook | null }
  /** What the test picture says. */
  | { readonly caption: readonly string[] }
  /** In kbit/s, 0 for as fast as it goes. */
  | { readonly uplink: number }
  | { readonly isCut: boolean };

export interface PushStatistics {
  readonly fps: number;
  /** In kbit/s, as all that follow. */
  readonly videoBitrate: number;
  readonly audioBitrate: number;
  readonly netSpeed: number;
  /** In milliseconds. */
  readonly rtt: number;
  readonly width: number;
  readonly height: number;
}

export type PushEvent =
  | { readonly state: UplinkState }
  | { readonly first: 'picture' | 'sound' }
  | { readonly statistics: PushStatistics }
  /** More is waiting than the line can carry. */
  | { readonly isBusy: true }
  | { readonly ended: number };

const STATISTICS_MS = 2000;
const BUSY_NOTICE_MS = 1500;
/** The line is full when what is sent now would wait so long. */
const FULL_MS = 500;

let profile: VideoProfile = { width: 360, height: 640, fps: 25, bitrate: 1500 };
let caption: readonly string[] = [];
let painter: LookPainter | null = null;
let isPainting = false;
let preview: WritableStreamDefaultWriter<VideoFrame> | null = null;
let cameraUse = new AbortController();
let microphoneUse = new AbortController();
let busyAt = 0;

const tell = (event: PushEvent) => postMessage(event);
const uplink = new Uplink({
  onState: (state) => tell({ state }),
  onKeyWanted: () => pictures.wishKey(),
  onEnd: (ended) => tell({ ended }),
});
const pictures = new PictureEncoder(profile, (frame) => uplink.send(frame));
const sounds = new SoundEncoder((frame) => uplink.send(frame));

addEventListener('message', ({ data: call }: MessageEvent<PushCall>) => {
  if ('camera' in call) openCamera(call.camera);
  else if ('microphone' in call) openMicrophone(call.microphone);
  else if ('preview' in call) preview = call.preview.getWriter();
  else if ('look' in call) painter = call.look && new LookPainter(call.look);
  else if ('caption' in call) caption = call.caption;
  else if ('uplink' in call) uplink.speed = call.uplink;
  else if ('isCut' in call) uplink.cut(call.isCut);
  else if ('profile' in call) {
    profile = call.profile;
    pictures.set(profile);
  } else if (call.push) uplink.open(call.push);
  else {
    uplink.close();
    pictures.close();
    sounds.close();
  }
});

function openCamera(camera: Device<VideoFrame>): void {
  cameraUse.abort();
  cameraUse = new AbortController();
  const { signal } = cameraUse;
  if (!camera) return;
  let isFirst = true;
  const show = (picture: VideoFrame) => {
    if (isFirst) tell({ first: 'picture' });
    isFirst = false;
    if (painter) void paint(painter, picture);
    else pass(picture);
  };
  if (camera === 'test') drawPictures(show, signal);
  else void inTime(camera, show, signal);
}

function openMicrophone(microphone: Device<AudioData>): void {
  microphoneUse.abort();
  microphoneUse = new AbortController();
  const { signal } = microphoneUse;
  sounds.close();
  if (!microphone) return;
  let isFirst = true;
  const hear = (sound: AudioData) => {
    if (isFirst) tell({ first: 'sound' });
    isFirst = false;
    if (uplink.isOpen) sounds.encode(sound);
    else sound.close();
  };
  if (microphone === 'test') playTestTone(hear, signal);
  else void read(microphone, hear, signal);
}

/** Leaves out pictures that come while another is being painted. */
async function paint(by: LookPainter, picture: VideoFrame): Promise<void> {
  if (isPainting) return picture.close();
  isPainting = true;
  try {
    pass(await by.paint(picture));
  } finally {
    isPainting = false;
  }
}

/** To the phone's own user, and to the relay unless the line is full. */
function pass(picture: VideoFrame): void {
  if (preview) {
    const shown = picture.clone();
    preview.write(shown).catch(() => shown.close());
  }
  if (!uplink.isOpen) return picture.close();
  const isFull = uplink.delay > FULL_MS;
  if (isFull && Date.now() - busyAt > BUSY_NOTICE_MS) {
    busyAt = Date.now();
    tell({ isBusy: true });
  }
  if (isFull || pictures.isBusy) picture.close();
  else pictures.encode(picture);
}

function drawPictures(show: (picture: VideoFrame) => void, signal: AbortSignal): void {
  const testPicture = new TestPicture();
  let next = performance.now();
  const draw = () => {
    if (signal.aborted) return;
    show(testPicture.draw(caption));
    next = Math.max(next + 1000 / profile.fps, performance.now());
    setTimeout(draw, next - performance.now());
  };
  draw();
}

/** Leaves out what a camera gives beyond the wanted number of pictures. */
function inTime(
  camera: ReadableStream<VideoFrame>,
  show: (picture: VideoFrame) => void,
  signal: AbortSignal,
) {
  let next = 0;
  const choose = (picture: VideoFrame) => {
    const now = performance.now();
    if (now < next - 5) return picture.close();
    next = Math.max(next + 1000 / profile.fps, now - 20);
    show(picture);
  };
  return read(camera, choose, signal);
}

async function read<T>(device: ReadableStream<T>, take: (frame: T) => void, signal: AbortSignal) {
  const reader = device.getReader();
  signal.addEventListener('abort', () => reader.cancel().catch(() => {}));
  for (;;) {
    const { value, done } = await reader.read();
    if (done) return;
    take(value);
  }
}

let counted = { at: performance.now(), pictures: 0, video: 0, audio: 0, sent: 0 };
setInterval(() => {
  const now = {
    at: performance.now(),
    pictures: pictures.encoded,
    video: pictures.bytes,
    audio: sounds.bytes,
    sent: uplink.sent,
  };
  const seconds = (now.at - counted.at) / 1000;
  const kilobits = (bytes: number) => Math.round((bytes * 8) / 1000 / seconds);
  const netSpeed = kilobits(now.sent - counted.sent);
  if (uplink.isOpen)
    tell({
      statistics: {
        fps: Math.round((now.pictures - counted.pictures) / seconds),
        videoBitrate: kilobits(now.video - counted.video),
        audioBitrate: kilobits(now.audio - counted.audio),
        netSpeed,
        // The relay is near: all the delay there is comes from what waits.
        rtt: Math.round(10 + uplink.delay),
        width: profile.width,
        height: profile.height,
      },
    });
  counted = now;
}, STATISTICS_MS);
