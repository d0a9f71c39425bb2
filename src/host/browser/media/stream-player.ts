import { CAMERA_COLOURS, CATCH_UP, HEAD_BYTES, KEY, lineEnds, PICTURE, readFrameHead } from './stream-frame';

const FIRST_RETRY_MS = 200;
const LAST_RETRY_MS = 1000;
/** A line that hasn't come back by then is told as lost for good. */
const MOST_LOST_MS = 6000;
/** Behind its best by so much, a line has something piled up on its way, and a new one is quicker. */
const MOST_LAG_MS = 1500;
const MOST_UNDECODED = 60;
const LEAST_DRAWING_MS = 100;
const STILL_MS = 1000;

const cameraColours = { matrix: 'smpte170m', primaries: 'smpte170m', transfer: 'smpte170m' } as const;
/** Pictures that were drawn use the whole range; taken for a camera's they'd glare. */
const screenColours = { matrix: 'bt709', primaries: 'bt709', transfer: 'bt709', fullRange: true } as const;

export interface StreamStatistics {
  /** In kbit/s, all that arrives. */
  readonly netSpeed: number;
  readonly videoBitrate: number;
  readonly fps: number;
}

export type StreamEvent =
  /** `loading` while pictures are waited for, `playing` with the first of them. */
  | { readonly state: 'connected' | 'loading' | 'playing' }
  /** Nothing comes any more: the connection is gone for long, or the relay has closed it for this reason. */
  | { readonly ended: 'lost' | 'refused' | 'withdrawn' }
  | { readonly statistics: StreamStatistics };

/** Gets one stream after another and writes its pictures to one track, its sound to a port. */
export class StreamPlayer {
  private socket: WebSocket | null = null;
  private address = '';
  private retry = 0;
  private retryIn = FIRST_RETRY_MS;
  private lostAt = 0;
  private hasConnected = false;
  private isCut = false;

  private decoder: VideoDecoder | null = null;
  private needsKey = true;
  /** The flag of those that the decoder expects; null while there is none. */
  private colours: number | null = null;
  private catchingUpTo = 0;
  private drawnAt = 0;
  private isPlaying = false;
  private isFrozen = false;
  /** The least time that a frame took so far on this line; clocks of two phones differ. */
  private leastDelay = Number.POSITIVE_INFINITY;

  private soundDecoder: AudioDecoder | null = null;
  private soundPort: MessagePort | null = null;

  private arrivedAt = 0;
  private arrived = { all: 0, pictures: 0, frames: 0 };

  constructor(
    private readonly pictures: WritableStreamDefaultWriter<VideoFrame>,
    private readonly tell: (event: StreamEvent) => void,
  ) {}

  open(address: string): void {
    this.close();
    this.address = address;
    this.hasConnected = false;
    // By the clock of whoever sent the last stream.
    this.catchingUpTo = 0;
    this.lostAt = Date.now();
    this.connect();
  }

  /** The last picture stays. */
  close(): void {
    clearTimeout(this.retry);
    this.address = '';
    this.socket?.close();
    this.socket = null;
    this.isPlaying = false;
    if (this.decoder?.state === 'configured') this.decoder.close();
    this.decoder = null;
    this.endSound();
  }

  /** Nothing of this player is left afterwards. */
  end(): void {
    this.close();
    this.soundPort?.close();
    this.pictures.close().catch(() => {});
  }

  /** As long as it is, no line can be opened. */
  cut(isCut: boolean): void {
    this.isCut = isCut;
    if (isCut) this.socket?.close();
  }

  /** A frozen picture stays, while the stream goes on beneath it. */
  freeze(isFrozen: boolean): void {
    this.isFrozen = isFrozen;
  }

  wipe(): void {
    const data = new Uint8Array(4 * 4);
    const black = { format: 'RGBX', codedWidth: 2, codedHeight: 2, timestamp: Date.now() * 1000 } as const;
    const picture = new VideoFrame(data, black);
    this.pictures.write(picture).catch(() => picture.close());
  }

  /** Where decoded sound goes; to nobody, and nothing is decoded. */
  playSoundTo(port: MessagePort | null): void {
    this.soundPort?.close();
    this.soundPort = port;
    if (!port) this.endSound();
  }

  /** Tells what arrived in the last so many seconds. */
  report(seconds: number): void {
    if (!this.address) return;
    const kilobits = (bytes: number) => Math.round((bytes * 8) / 1000 / seconds);
    const { all, pictures, frames } = this.arrived;
    this.arrived = { all: 0, pictures: 0, frames: 0 };
    const fps = Math.round(frames / seconds);
    this.tell({ statistics: { netSpeed: kilobits(all), videoBitrate: kilobits(pictures), fps } });
    if (this.isPlaying && Date.now() - this.arrivedAt > STILL_MS) this.load();
  }

  private load(): void {
    this.isPlaying = false;
    this.tell({ state: 'loading' });
  }

  private connect(): void {
    if (this.isCut) return this.lose(0);
    this.socket?.close();
    const socket = new WebSocket(this.address);
    this.socket = socket;
    socket.binaryType = 'arraybuffer';
    socket.onopen = () => {
      if (socket !== this.socket) return;
      this.retryIn = FIRST_RETRY_MS;
      this.needsKey = true;
      this.leastDelay = Number.POSITIVE_INFINITY;
      if (!this.hasConnected) this.tell({ state: 'connected' });
      this.hasConnected = true;
      this.lostAt = 0;
      this.load();
    };
    socket.onmessage = ({ data }) => {
      if (socket === this.socket && typeof data !== 'string') this.take(new Uint8Array(data));
    };
    socket.onclose = ({ code }) => {
      if (socket === this.socket) this.lose(code);
    };
  }

  private lose(code: number): void {
    this.lostAt ||= Date.now();
    if (code === lineEnds.withdrawn) return this.giveUp('withdrawn');
    // An address that was good once has only run out meanwhile: whoever plays has a new one.
    if (code === lineEnds.refused) return this.giveUp(this.hasConnected ? 'lost' : 'refused');
    if (Date.now() - this.lostAt > MOST_LOST_MS) return this.giveUp('lost');
    if (this.isPlaying) this.load();
    this.retry = setTimeout(() => this.connect(), this.retryIn) as unknown as number;
    this.retryIn = Math.min(this.retryIn * 2, LAST_RETRY_MS);
  }

  private giveUp(ended: 'lost' | 'refused' | 'withdrawn'): void {
    this.close();
    this.tell({ ended });
  }

  private take(frame: Uint8Array<ArrayBuffer>): void {
    const head = readFrameHead(frame);
    if (!head) return;
    const { kind, flags, time } = head;
    const data = frame.subarray(HEAD_BYTES);
    this.arrived.all += frame.length;
    if (kind !== PICTURE) return this.hear(time, data);
    this.arrivedAt = Date.now();
    this.arrived.pictures += frame.length;
    if (!(flags & CATCH_UP) && this.isLate(time)) return this.connect();
    this.decode(time, flags, data);
  }

  private isLate(time: number): boolean {
    const delay = Date.now() - time / 1000;
    this.leastDelay = Math.min(this.leastDelay, delay);
    return delay - this.leastDelay > MOST_LAG_MS;
  }

  private decode(time: number, flags: number, data: Uint8Array<ArrayBuffer>): void {
    const isKey = (flags & KEY) !== 0;
    if (this.needsKey && !isKey) return;
    this.decoder ??= this.startDecoder();
    this.needsKey = this.decoder.decodeQueueSize > MOST_UNDECODED;
    if (this.needsKey) return;
    if (isKey) this.expectColours(this.decoder, flags & CAMERA_COLOURS);
    if (flags & CATCH_UP) this.catchingUpTo = time;
    this.decoder.decode(new EncodedVideoChunk({ type: isKey ? 'key' : 'delta', timestamp: time, data }));
  }

  private startDecoder(): VideoDecoder {
    const decoder: VideoDecoder = new VideoDecoder({
      output: (picture) => (decoder === this.decoder ? this.show(picture, decoder) : picture.close()),
      error: () => {
        if (decoder !== this.decoder) return;
        this.decoder = null;
        this.needsKey = true;
      },
    });
    this.colours = null;
    return decoder;
  }

  private expectColours(decoder: VideoDecoder, colours: number): void {
    if (colours === this.colours) return;
    this.colours = colours;
    const colorSpace = colours ? cameraColours : screenColours;
    decoder.configure({ codec: 'vp8', optimizeForLatency: true, colorSpace });
  }

  private show(picture: VideoFrame, decoder: VideoDecoder): void {
    this.arrived.frames++;
    const isOld = picture.timestamp <= this.catchingUpTo;
    if (!this.isPlaying && !isOld) {
      this.isPlaying = true;
      this.tell({ state: 'playing' });
    }
    const now = performance.now();
    const isBehind = decoder.decodeQueueSize > 1 && now - this.drawnAt < LEAST_DRAWING_MS;
    if (this.isFrozen || isOld || isBehind) return picture.close();
    this.drawnAt = now;
    this.pictures.write(picture).catch(() => picture.close());
  }

  private hear(time: number, data: Uint8Array<ArrayBuffer>): void {
    if (!this.soundPort) return;
    this.soundDecoder ??= this.startSoundDecoder();
    this.soundDecoder.decode(new EncodedAudioChunk({ type: 'key', timestamp: time, data }));
  }

  private startSoundDecoder(): AudioDecoder {
    const decoder: AudioDecoder = new AudioDecoder({
      output: (sound) => {
        const samples = new Float32Array(sound.numberOfFrames);
        sound.copyTo(samples, { planeIndex: 0, format: 'f32-planar' });
        sound.close();
        this.soundPort?.postMessage(samples, [samples.buffer]);
      },
      error: () => {
        if (decoder === this.soundDecoder) this.soundDecoder = null;
      },
    });
    decoder.configure({ codec: 'opus', sampleRate: 48_000, numberOfChannels: 1 });
    return decoder;
  }

  private endSound(): void {
    if (this.soundDecoder?.state === 'configured') this.soundDecoder.close();
    this.soundDecoder = null;
  }
}
