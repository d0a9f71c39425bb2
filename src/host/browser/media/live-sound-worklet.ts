/** Plays what a decoder sends, a little after it comes: 60 ms are kept in store. */
declare const sampleRate: number;
declare const registerProcessor: (name: string, processor: new () => AudioWorkletProcessor) => void;
declare class AudioWorkletProcessor {
  readonly port: MessagePort;
}

const STORE = 0.06 * sampleRate;
/** What piled up while the sound slept, or because two clocks differ, is left out down to this. */
const MOST_AT_START = 0.1 * sampleRate;
const MOST = 0.2 * sampleRate;
const AFTER_LEAVING_OUT = 0.08 * sampleRate;

class LiveSound extends AudioWorkletProcessor {
  private parts: Float32Array[] = [];
  /** Samples in store. */
  private stored = 0;
  /** Of the first part, what has been played. */
  private played = 0;
  private isPlaying = false;
  private isOver = false;

  constructor() {
    super();
    this.port.onmessage = ({ data }: MessageEvent<MessagePort | null>) => {
      if (data) data.onmessage = ({ data: part }: MessageEvent<Float32Array>) => this.store(part);
      else this.isOver = true;
    };
  }

  process(_: unknown, [output = []]: Float32Array[][]): boolean {
    const [first, ...others] = output;
    if (!first) return !this.isOver;
    if (this.stored > (this.isPlaying ? MOST : MOST_AT_START)) this.leaveOut();
    this.isPlaying ||= this.stored > STORE;
    for (let at = 0; this.isPlaying && at < first.length; ) at += this.fill(first, at);
    for (const channel of others) channel.set(first);
    return !this.isOver;
  }

  private store(part: Float32Array): void {
    this.parts.push(part);
    this.stored += part.length;
  }

  private leaveOut(): void {
    while (this.stored > AFTER_LEAVING_OUT) this.drop();
  }

  private drop(): void {
    this.stored -= (this.parts.shift()?.length ?? this.stored) - this.played;
    this.played = 0;
  }

  /** Answers how many samples it wrote; with none left, silence. */
  private fill(output: Float32Array, at: number): number {
    const [part] = this.parts;
    if (!part) {
      this.isPlaying = false;
      return output.length;
    }
    const samples = part.subarray(this.played, this.played + output.length - at);
    output.set(samples, at);
    this.played += samples.length;
    this.stored -= samples.length;
    if (this.played === part.length) {
      this.parts.shift();
      this.played = 0;
    }
    return samples.length;
  }
}

registerProcessor('live-sound', LiveSound);
