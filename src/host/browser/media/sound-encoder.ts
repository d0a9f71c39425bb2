/*
 * Feeds microphone sound to an Opus encoder and passes each chunk on as one framed message. The
 * encoder is made with the first sound, which also sets the clock offset for its chunks. After
 * close() or an encoder error the next sound begins both anew.
 */
import { KEY, SOUND, startFrame } from './stream-frame';

const BITRATE = 32_000;

/** Turns what the microphone hears into messages for the relay. */
export class SoundEncoder {
  private encoder: AudioEncoder | null = null;
  /** Microphones count from a moment of their own. */
  private clockAhead = 0;
  bytes = 0;

  constructor(private readonly send: (frame: Uint8Array<ArrayBuffer>) => void) {}

  encode(sound: AudioData): void {
    if (!this.encoder) {
      // In microseconds: with a first sound at 5,000,000, a chunk at 5,020,000 gets a time 20 ms
      // after this moment.
      this.clockAhead = Date.now() * 1000 - sound.timestamp;
      this.encoder = this.start(sound);
    }
    this.encoder.encode(sound);
    sound.close();
  }

  close(): void {
    if (this.encoder?.state === 'configured') this.encoder.close();
    this.encoder = null;
  }

  private start({ sampleRate, numberOfChannels }: AudioData): AudioEncoder {
    const encoder = new AudioEncoder({
      output: (chunk) => {
        const time = chunk.timestamp + this.clockAhead;
        const head = { kind: SOUND, flags: KEY, time, sentAt: Date.now() } as const;
        const frame = startFrame(head, chunk.byteLength);
        // A negative start counts from the end, so the head stays untouched.
        chunk.copyTo(frame.subarray(-chunk.byteLength));
        this.bytes += frame.length;
        this.send(frame);
      },
      error: () => {
        if (encoder === this.encoder) this.close();
      },
    });
    encoder.configure({ codec: 'opus', sampleRate, numberOfChannels, bitrate: BITRATE });
    return encoder;
  }
}
