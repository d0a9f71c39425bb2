import workerPath from 'hls.js/dist/hls.worker.js?url';
import Hls, { type ErrorData, ErrorDetails, Events } from 'hls.js/light';
import { Generations } from '@/core/async/generations';
import { type VodBitrate, type VodFile, vodPlayerChannel } from '../../channels/vod-player';
import type { StandInDevice } from '../stand-in';
import { findFilm } from './film-files';
import { FilmPartLoader } from './film-part-loader';
import { showInView } from './native-view';
import { type Cue, readCues } from './subtitles';

const PROGRESS_MS = 400;
const MOST_RECONNECTIONS = 3;
/** A part that doesn't come is told at once: how often to try again is decided here. */
const noRetry = { maxNumRetry: 0, retryDelayMs: 0, maxRetryDelayMs: 0 };
const partPolicy = {
  maxTimeToFirstByteMs: 8000,
  maxLoadTimeMs: 20_000,
  timeoutRetry: noRetry,
  errorRetry: noRetry,
};

/** In seconds: a film that rests has enough to begin with, and leaves the line to the one that plays. */
const ahead = { playing: 30, resting: 6 };
/** What the line carried last, in bit/s: without it each film would begin small. */
let lineSpeed = 1_000_000;

const events = {
  prepared: 2013,
  begun: 2004,
  firstFrame: 2003,
  progress: 2005,
  ended: 2006,
  loading: 2007,
  loadingEnded: 2014,
  reconnecting: 2103,
  subtitle: 601,
  networkLost: -2301,
  noKey: -2305,
  noFile: -2306,
} as const;

interface Film {
  readonly video: HTMLVideoElement;
  readonly hls: Hls | null;
}

interface Track {
  readonly name: string;
  readonly cues: Promise<Cue[]>;
}

/** A player as the SDK for films has them, with its answers and events. */
export class VodPlayer {
  /** Each film has an element of its own, so that the last picture of the one before stays until the next has one. */
  private video = this.open();
  private hls: Hls | null = null;
  /** Those before it, until it has a picture or nothing is to be seen any more. */
  private former: Film[] = [];
  private viewId = -1;
  private isAutoPlay = true;
  private startTime = 0;
  private rate = 1;
  private isContained = false;
  private tracks: Track[] = [];
  private cues: readonly Cue[] = [];
  private subtitle = '';
  private level = -1;
  private reconnections = 0;
  private isLoading = false;
  private timer = 0;
  private readonly starts = new Generations();

  constructor(
    private readonly playerId: number,
    private readonly device: StandInDevice,
  ) {}

  show(viewId: number): void {
    this.viewId = viewId;
    if (viewId < 0) this.video.remove();
    else if (!showInView(this.video, viewId)) throw new Error(`There is no view ${viewId}`);
    this.fit();
  }

  setAutoPlay(isAutoPlay: boolean): void {
    this.isAutoPlay = isAutoPlay;
  }

  setStartTime(time: number): void {
    this.startTime = time;
  }

  setContained(isContained: boolean): void {
    this.isContained = isContained;
    this.fit();
  }

  setRate(rate: number): void {
    this.rate = rate;
    this.video.playbackRate = rate;
  }

  async start(file: VodFile): Promise<void> {
    const start = this.starts.next();
    this.former.push({ video: this.video, hls: this.hls });
    this.hls = null;
    this.video = this.open();
    const { video } = this;
    if (this.viewId >= 0) showInView(video, this.viewId);
    // A view sets what comes into it going.
    video.pause();
    this.fit();
    this.level = -1;
    this.reconnections = 0;
    let hasPicture = false;
    video.onplaying = () => {
      if (!hasPicture) this.tell(events.begun);
      if (this.isLoading) this.tell(events.loadingEnded);
      this.isLoading = false;
      this.reconnections = 0;
    };
    video.onwaiting = () => {
      this.isLoading = true;
      this.tell(events.loading);
    };
    video.onended = () => this.tell(events.ended);
    clearInterval(this.timer);
    this.timer = setInterval(() => this.progress(), PROGRESS_MS) as unknown as number;

    let address: string;
    try {
      address = await findFilm(file);
    } catch (error) {
      if (start.isCurrent)
        this.tell(navigator.onLine ? events.noFile : events.networkLost, { EVT_MSG: String(error) });
      return;
    }
    if (!start.isCurrent) return;
    const hls = new Hls({
      startLevel: -1,
      fLoader: FilmPartLoader,
      fragLoadPolicy: { default: partPolicy },
      // Else the first part is loaded twice, and the first picture waits for the second.
      testBandwidth: false,
      abrEwmaDefaultEstimate: lineSpeed,
      // Seconds alone count: by its size a whole episode would come.
      maxBufferSize: 0,
      maxBufferLength: this.isAutoPlay ? ahead.playing : ahead.resting,
      ...(this.startTime > 0 && { startPosition: this.startTime }),
      workerPath,
    });
    this.hls = hls;
    hls.on(Events.MANIFEST_PARSED, () => {
      if (hls !== this.hls) return;
      this.tell(events.prepared);
      if (this.isAutoPlay) void this.play();
    });
    hls.on(Events.ERROR, (_, error) => hls === this.hls && this.heed(hls, error));
    video.requestVideoFrameCallback((_, { mediaTime }) => {
      // Many films have a moment of sound before their first picture. One that rests would stand still for it later.
      if (video.paused && video.currentTime < mediaTime) video.currentTime = mediaTime;
      hasPicture = true;
      lineSpeed = hls.bandwidthEstimate || lineSpeed;
      if (video !== this.video) return;
      for (const old of this.former.splice(0)) {
        old.hls?.destroy();
        old.video.remove();
      }
      this.tell(events.firstFrame);
      const { videoWidth, videoHeight } = video;
      const status = { VIDEO_WIDTH: videoWidth, VIDEO_HEIGHT: videoHeight };
      this.device.tell(vodPlayerChannel, 'onNetStatus', { playerId: this.playerId, status });
    });
    hls.loadSource(address);
    hls.attachMedia(video);
  }

  pause(): void {
    // It may still wait for its film.
    this.isAutoPlay = false;
    this.video.pause();
  }

  resume(): void {
    this.isAutoPlay = true;
    if (this.hls) this.hls.config.maxBufferLength = ahead.playing;
    void this.play();
  }

  seek(time: number): void {
    this.video.currentTime = time;
  }

  stop(clearLastFrame: boolean): void {
    this.starts.end();
    clearInterval(this.timer);
    this.video.pause();
    this.tracks = [];
    this.cues = [];
    const { hls, video } = this;
    if (!clearLastFrame) return hls?.stopLoad();
    this.hls = null;
    const gone = [...this.former.splice(0), { video, hls }];
    for (const film of gone) film.video.remove();
    // Taking them apart takes as long as a frame has, and whoever stops a film has more to do.
    setTimeout(() => {
      for (const film of gone) film.hls?.destroy();
    });
  }

  get bitrates(): VodBitrate[] {
    return (this.hls?.levels ?? []).map(({ width, height, bitrate }, index) => ({
      index,
      width,
      height,
      bitrate,
    }));
  }

  get bitrateIndex(): number {
    return this.level;
  }

  /** What is already there is played to its end in the old size. */
  set bitrateIndex(index: number) {
    if (!this.hls) return;
    this.level = index;
    this.hls.nextLevel = index;
  }

  addSubtitles(url: string, name: string): void {
    const cues = fetch(url).then(async (reply) => readCues(await reply.text()));
    cues.catch(() => {});
    this.tracks.push({ name, cues });
  }

  get subtitleTracks(): { trackIndex: number; name: string }[] {
    return this.tracks.map(({ name }, trackIndex) => ({ trackIndex, name }));
  }

  async selectSubtitles(trackIndex: number | null): Promise<void> {
    this.cues = (trackIndex !== null && (await this.tracks[trackIndex]?.cues)) || [];
  }

  private open(): HTMLVideoElement {
    const video = document.createElement('video');
    video.playsInline = true;
    return video;
  }

  private fit(): void {
    this.video.style.objectFit = this.isContained ? 'contain' : 'cover';
  }

  /** Before the first touch a browser plays no sound. The film begins without, and gets it with the touch. */
  private async play(): Promise<void> {
    const { video } = this;
    video.playbackRate = this.rate;
    try {
      await video.play();
    } catch (error) {
      if ((error as Error).name !== 'NotAllowedError' || video.muted) return;
      video.muted = true;
      const unmute = () => {
        video.muted = false;
      };
      addEventListener('pointerup', unmute, { once: true });
      await this.play();
    }
  }

  private heed(hls: Hls, { fatal, details, error }: ErrorData): void {
    if (!fatal) return;
    const message = { EVT_MSG: error.message };
    if (details === ErrorDetails.KEY_LOAD_ERROR) this.tell(events.noKey, message);
    else if (details === ErrorDetails.MANIFEST_LOAD_ERROR) this.tell(events.noFile, message);
    // It still has something to play, or a picture to rest on: nobody has to know yet.
    else if (this.video.readyState > 2) setTimeout(() => hls === this.hls && hls.startLoad(), 1000);
    else if (++this.reconnections > MOST_RECONNECTIONS) this.tell(events.networkLost, message);
    else {
      this.tell(events.reconnecting);
      setTimeout(() => hls === this.hls && hls.startLoad(), 1000);
    }
  }

  private progress(): void {
    const { video } = this;
    const { currentTime, duration, buffered, paused } = video;
    const playable = buffered.length > 0 ? buffered.end(buffered.length - 1) : 0;
    if (!paused && !this.isLoading && duration > 0)
      this.tell(events.progress, {
        EVT_PLAY_PROGRESS: currentTime,
        EVT_PLAY_DURATION: duration,
        EVT_PLAYABLE_DURATION_MS: Math.round(playable * 1000),
      });
    const subtitle = this.cues.find(({ from, to }) => from <= currentTime && currentTime < to)?.text ?? '';
    if (subtitle !== this.subtitle) this.tell(events.subtitle, { subtitleData: subtitle });
    this.subtitle = subtitle;
  }

  private tell(event: number, more: object = {}): void {
    const { playerId } = this;
    this.device.tell(vodPlayerChannel, 'onPlayerEvent', { playerId, event: { event, ...more } });
  }
}
