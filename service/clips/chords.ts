/** Slow chords of three soft tones, as ffmpeg makes them, so that there is something to hear, too. */
export function chords(seconds: number, ...roots: number[]): string {
  const bar = seconds / roots.length;
  const tones = roots.flatMap((root, at) =>
    [1, 1.25, 1.5].map((step) => `sin(2*PI*${root * step}*t)*between(t,${at * bar},${(at + 1) * bar})`),
  );
  return `aevalsrc='0.12*sin(PI*mod(t,${bar})/${bar})*(${tones.join('+')})':d=${seconds}:s=44100`;
}
