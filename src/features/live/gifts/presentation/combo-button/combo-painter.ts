/**
 * Paints the combo button and what its hits send out. However much moves, there is one painting a frame, and none at rest.
 * It runs in a worker, since painting in the page would cost a busy room a third of its frames.
 */
import type { ComboGeometry } from './combo-geometry';
import { drawBloom, paintComboDisc } from './paint-combo-disc';
import { paintComboRing } from './paint-combo-ring';
import { clipFlyers, FLYER_MS, paintHitFlyer } from './paint-hit-flyer';
import { paintHitRipple, RIPPLE_MS } from './paint-hit-ripple';

const MOST_RIPPLES = 6;
const MOST_FLYERS = 10;

/** What the button's numbers are just now. */
export interface ComboLook {
  /** 0 for a full ring, 1 for an empty one. */
  readonly ring: number;
  readonly glow: number;
  readonly tapScale: number;
}

export interface ComboCanvases {
  /** Around the button's middle. */
  readonly around: OffscreenCanvas;
  /** Where chevrons fly. The button's middle lies `half` above its lower edge. */
  readonly flight: OffscreenCanvas;
  readonly geometry: ComboGeometry;
  readonly pixelRatio: number;
}

/** When something began: known with the first frame that shows it. */
interface Moving {
  since: number | null;
}

export class ComboPainter {
  private readonly around: OffscreenCanvasRenderingContext2D;
  private readonly flight: OffscreenCanvasRenderingContext2D;
  private look: ComboLook = { ring: 0, glow: 0, tapScale: 1 };
  private bloom: OffscreenCanvas | null = null;
  private ripples: Moving[] = [];
  private flyers: Moving[] = [];
  private isFlightEmpty = true;
  private frame: number | null = null;

  constructor(private readonly canvases: ComboCanvases) {
    this.around = canvases.around.getContext('2d') as OffscreenCanvasRenderingContext2D;
    this.flight = canvases.flight.getContext('2d') as OffscreenCanvasRenderingContext2D;
    this.repaint();
  }

  show(look: Partial<ComboLook>): void {
    this.look = { ...this.look, ...look };
    this.repaint();
  }

  playHit(): void {
    this.ripples = [...this.ripples, { since: null }].slice(-MOST_RIPPLES);
    this.flyers = [...this.flyers, { since: null }].slice(-MOST_FLYERS);
    this.repaint();
  }

  /** Everything that flies is gone at once. */
  clear(): void {
    this.ripples = [];
    this.flyers = [];
    this.repaint();
  }

  dispose(): void {
    if (this.frame !== null) cancelAnimationFrame(this.frame);
  }

  private repaint(): void {
    this.frame ??= requestAnimationFrame((time) => {
      this.frame = null;
      this.paint(time);
    });
  }

  private paint(time: number): void {
    this.ripples = stillMoving(this.ripples, time, RIPPLE_MS);
    this.flyers = stillMoving(this.flyers, time, FLYER_MS);
    this.paintButton(time);
    if (this.flyers.length > 0 || !this.isFlightEmpty) this.paintFlight(time);
    if (this.ripples.length + this.flyers.length > 0) this.repaint();
  }

  private paintButton(time: number): void {
    const { around: context, look } = this;
    const { geometry, pixelRatio } = this.canvases;
    const { ring, glow, tapScale } = look;
    const left = 1 - ring;
    const middle = context.canvas.width / 2 / pixelRatio;
    this.begin(context, middle, middle);
    for (const { since } of this.ripples) {
      const progress = (time - (since ?? time)) / RIPPLE_MS;
      paintHitRipple(context, geometry, { progress, glowing: glow > 0 ? left : null });
    }
    paintComboRing(context, geometry, left, glow);
    if (glow > 0) {
      this.bloom ??= drawBloom(geometry, pixelRatio);
      const side = this.bloom.width / pixelRatio;
      context.globalAlpha = glow;
      context.drawImage(this.bloom, -side / 2, -side / 2, side, side);
      context.globalAlpha = 1;
    }
    paintComboDisc(context, geometry, { scale: tapScale, glow, left });
  }

  private paintFlight(time: number): void {
    const { geometry, pixelRatio } = this.canvases;
    const { flight: context } = this;
    const { width, height } = context.canvas;
    this.begin(context, width / 2 / pixelRatio, height / pixelRatio - 2 * geometry.half);
    context.save();
    clipFlyers(context, geometry);
    for (const { since } of this.flyers)
      paintHitFlyer(context, geometry, (time - (since ?? time)) / FLYER_MS);
    context.restore();
    this.isFlightEmpty = this.flyers.length === 0;
  }

  /** An empty canvas whose origin is the button's middle. */
  private begin(context: OffscreenCanvasRenderingContext2D, x: number, y: number): void {
    context.resetTransform();
    context.clearRect(0, 0, context.canvas.width, context.canvas.height);
    context.scale(this.canvases.pixelRatio, this.canvases.pixelRatio);
    context.translate(x, y);
  }
}

function stillMoving(all: readonly Moving[], time: number, ms: number): Moving[] {
  for (const one of all) one.since ??= time;
  return all.filter(({ since }) => time - (since ?? time) < ms);
}
