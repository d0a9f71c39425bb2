/** Runs in the browser: only there are the encoders. */

export interface EncodedChunk {
  readonly isPicture: boolean;
  readonly isKey: boolean;
  /** In microseconds from the clip's start. */
  readonly time: number;
  /** In base64. */
  readonly data: string;
}

interface Clip {
  /** SVG texts of 360 × 480, of which the middle is shown. */
  readonly scenes: readonly string[];
  readonly framesPerSecond: number;
  /** Which melody is played. */
  readonly tune: number;
}

export async function encodeClip({ scenes, framesPerSecond, tune }: Clip): Promise<EncodedChunk[]> {
  // One part of sound is 960 samples, which at 48,000 a second is 20 ms, a frame length that Opus
  // takes.
  const [width, height, sampleRate, part] = [540, 960, 48_000, 960];
  const seconds = scenes.length / framesPerSecond;
  const chunks: EncodedChunk[] = [];
  // Both encoders deliver here. The bytes become one character each before btoa, which refuses
  // characters above 255.
  const keep = (chunk: EncodedVideoChunk | EncodedAudioChunk) => {
    const bytes = new Uint8Array(chunk.byteLength);
    chunk.copyTo(bytes);
    chunks.push({
      isPicture: chunk instanceof EncodedVideoChunk,
      isKey: chunk.type === 'key',
      time: chunk.timestamp,
      data: btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join('')),
    });
  };
  const error = (reason: unknown) => console.error(reason);

  const pictures = new VideoEncoder({ output: keep, error });
  pictures.configure({ codec: 'vp8', width, height, bitrate: 240_000, framerate: framesPerSecond });
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d', { alpha: false });
  for (const [at, scene] of scenes.entries()) {
    const image = new Image();
    image.src = `data:image/svg+xml,${encodeURIComponent(scene)}`;
    // Without this wait the image could be drawn before it is ready, and the frame would lack its
    // scene.
    await image.decode();
    // A scene of 360 × 480 is drawn 720 × 960, so x is -90 and 90 pixels are cut off at either
    // side.
    const drawn = (height * 3) / 4;
    context?.drawImage(image, (width - drawn) / 2, 0, drawn, height);
    const frame = new VideoFrame(canvas, { timestamp: Math.round((at * 1e6) / framesPerSecond) });
    // A key frame comes every two seconds: at 10 frames per second these are frames 0, 20, 40.
    pictures.encode(frame, { keyFrame: at % (framesPerSecond * 2) === 0 });
    frame.close();
    await pictures.flush();
  }

  // Four chords, plucked note by note; what still sounds at the end goes on at the start.
  const samples = new Float32Array(seconds * sampleRate);
  const roots = [0, 5, 9, 7, 2, 4];
  const notes = 32;
  for (let note = 0; note < notes; note++) {
    // The chord changes after 8 notes: tune 0 takes roots 0, 5, 9, 7, and tune 1, in steps of two,
    // 5, 7, 4, 5.
    const chord = roots[(tune + Math.floor(note / 8) * (1 + (tune % 3))) % roots.length] ?? 0;
    // Odd tunes go through the steps three at a time, which still meets all eight, as 3 and 8
    // share no divisor.
    const step = [0, 7, 12, 16, 19, 16, 12, 7][(note * (1 + (tune % 2) * 2)) % 8] ?? 0;
    const pitch = 146.8 * 2 ** (((tune % 5) + chord + step) / 12);
    const start = Math.floor((note * samples.length) / notes);
    for (let at = 0; at < sampleRate; at++) {
      const time = at / sampleRate;
      // It swells within 1/80 second, so the note starts without a click, then fades to about 2%
      // after its one second.
      const swell = Math.min(1, time * 80) * Math.exp(-time * 4);
      const tone = Math.sin(2 * Math.PI * pitch * time) + 0.3 * Math.sin(4 * Math.PI * pitch * time);
      const index = (start + at) % samples.length;
      samples[index] = (samples[index] ?? 0) + 0.09 * swell * tone;
    }
  }
  const sounds = new AudioEncoder({ output: keep, error });
  sounds.configure({ codec: 'opus', sampleRate, numberOfChannels: 1, bitrate: 16_000 });
  for (let at = 0; at < samples.length; at += part) {
    const timestamp = Math.round((at * 1e6) / sampleRate);
    const data = samples.slice(at, at + part);
    const sound = new AudioData({
      format: 'f32',
      sampleRate,
      numberOfFrames: data.length,
      numberOfChannels: 1,
      timestamp,
      data,
    });
    sounds.encode(sound);
    sound.close();
  }
  await sounds.flush();
  // What lies outside the clip is dropped, so that the loop keeps its length. Sorting mixes sounds
  // among pictures; at equal times the picture stays first, as it was kept first.
  return chunks.filter(({ time }) => time >= 0 && time < seconds * 1e6).sort((a, b) => a.time - b.time);
}
