const STEPS = 8;

export interface SoftRing {
  readonly radius: number;
  readonly width: number;
  /** How far it is blurred. */
  readonly sigma: number;
  /** In radians; the whole circle unless told. */
  readonly from?: number;
  readonly to?: number;
}

/**
 * A blurred arc around the canvas's origin, as a gradient that falls off as a blur does: not every web view can blur a
 * canvas, and none does it as fast.
 */
export function fillSoftRing(
  context: OffscreenCanvasRenderingContext2D,
  { radius, width, sigma, from = 0, to = 2 * Math.PI }: SoftRing,
  colour: (alpha: number) => string,
): void {
  const reach = width / 2 + 2.5 * sigma;
  const inner = Math.max(0, radius - reach);
  const outer = radius + reach;
  const gradient = context.createRadialGradient(0, 0, inner, 0, 0, outer);
  for (let step = 0; step <= STEPS; step++) {
    const away = inner + ((outer - inner) * step) / STEPS - radius;
    const covered = below((away + width / 2) / sigma) - below((away - width / 2) / sigma);
    gradient.addColorStop(step / STEPS, colour(step === STEPS ? 0 : covered));
  }
  context.fillStyle = gradient;
  context.beginPath();
  context.arc(0, 0, outer, from, to);
  context.arc(0, 0, inner, to, from, true);
  context.fill();
}

/** The share of a normal distribution that lies below `x`. */
const below = (x: number) => 1 / (1 + Math.exp(-1.702 * x));
