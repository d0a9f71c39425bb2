/** What a computer without a camera sends: colours that move, with a clock and what else there is to say. */
export class TestPicture {
  private readonly canvas = new OffscreenCanvas(360, 640);
  private readonly context = this.canvas.getContext('2d', { alpha: false, willReadFrequently: true });

  draw(lines: readonly string[]): VideoFrame {
    const { canvas, context } = this;
    const { width, height } = canvas;
    const now = Date.now();
    if (context) {
      // Everything that moves follows from the clock, not from how often this is called.
      const turn = now / 1000;
      const ground = context.createLinearGradient(0, 0, 0, height);
      // Six degrees a second take the hue round once a minute.
      ground.addColorStop(0, `hsl(${(turn * 6) % 360} 45% 30%)`);
      ground.addColorStop(1, `hsl(${(turn * 6 + 70) % 360} 55% 55%)`);
      context.fillStyle = ground;
      context.fillRect(0, 0, width, height);
      for (let at = 0; at < 9; at++) {
        context.fillStyle = `hsl(${at * 40} 75% 68% / 0.75)`;
        context.beginPath();
        // Centres stay within 129.6 of the middle at 180, so even the largest circle, with a
        // radius of 46, doesn't reach the sides.
        const x = width * (0.5 + 0.36 * Math.cos(turn * 0.7 + at));
        const y = height * (0.45 + 0.28 * Math.sin(turn * 0.9 + at * 1.7));
        // In radians: 7 is more than a full turn, which closes the circle.
        context.arc(x, y, 22 + at * 3, 0, 7);
        context.fill();
      }
      context.fillStyle = '#fff';
      context.textAlign = 'center';
      context.font = '600 44px sans-serif';
      context.fillText(new Date(now).toLocaleTimeString('en-GB'), width / 2, height * 0.46);
      context.font = '17px sans-serif';
      for (const [at, line] of lines.entries()) context.fillText(line, width / 2, height * 0.54 + at * 24);
    }
    // In microseconds, as VideoFrame counts. Whoever gets the frame has to close it.
    return new VideoFrame(canvas, { timestamp: now * 1000 });
  }
}
