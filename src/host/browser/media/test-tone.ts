/**
 * Makes a 440 Hz tone in parts of 20 ms, or 960 samples, stamped in microseconds since the epoch.
 */
const SAMPLE_RATE = 48_000;
const PART_MS = 20;
const SAMPLES = (SAMPLE_RATE * PART_MS) / 1000;

/** What a computer without a microphone sends: a soft tone, half a second in each. Ends with the signal. */
export function playTestTone(hear: (sound: AudioData) => void, signal: AbortSignal): void {
  const begun = Date.now();
  let parts = 0;
  const timer = setInterval(() => {
    // Makes up for late timers: 70 ms in with one part sent, parts 1, 2 and 3 follow at once.
    for (; parts * PART_MS < Date.now() - begun; parts++) hear(part(begun, parts));
  }, PART_MS);
  signal.addEventListener('abort', () => clearInterval(timer));
}

function part(begun: number, index: number): AudioData {
  const samples = Float32Array.from({ length: SAMPLES }, (_, at) => {
    // Counted from the beginning, so that the wave runs on from part to part without a click.
    const second = (index * SAMPLES + at) / SAMPLE_RATE;
    const swell = Math.max(0, Math.sin(second * 2 * Math.PI)) ** 2;
    return 0.15 * swell * Math.sin(second * 2 * Math.PI * 440);
  });
  return new AudioData({
    format: 'f32',
    sampleRate: SAMPLE_RATE,
    numberOfFrames: SAMPLES,
    numberOfChannels: 1,
    timestamp: (begun + index * PART_MS) * 1000,
    data: samples,
  });
}
