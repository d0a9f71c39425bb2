/**
 * Paints the combo button and what its hits send out, on a canvas of its own and one over the whole screen, since chevrons
 * fly out of the list in which the button stands. However much moves, there is one painting a frame, and none at rest.
 */
import { type Cancel, clock } from '@/core/async/clock';
import { type ComboGeometry, comboGeometry } from './combo-geometry';
import type { ComboHit } from './combo-hit';
import { drawBloom, paintComboDisc } from './paint-combo-disc';
import { paintComboRing } from './paint-combo-ring';
import { clipFlyers, FLYER_MS, paintHitFlyer } from './paint-hit-flyer';
import { paintHitRipple, RIPPLE_MS } from './paint-hit-ripple';

const MOST_RIPPLES = 6;
const MOST_FLYERS = 10;
/** The canvas is so many times as wide as the button, for what spreads around it. */
const SPREAD = 2;

/** When something began: known with the first frame that shows it. */
interface Moving {
  since: number | null;
}

export class HitEffects {
  private readonly geometry: ComboGeometry = comboGeometry();
  private readonly pixelRatio = devicePixelRatio;
  private readonly context: CanvasRenderingContext2D;
  private readonly flight = document.createElement('canvas');
  private bloom: HTMLCanvasElement | null = null;
  private ripples: Moving[] = [];
  private flyers: Moving[] = [];
  private cancelFrame: Cancel | null = null;

  /** `canvas` lies around the button's middle; `sky`, if there is one, is where chevrons may fly. */
  constructor(
    private readonly canvas: HTMLCanvasElement,
    private readonly sky: HTMLElement | null,
    private readonly button: () => ComboHit,
  ) {
    const { half, travel } = this.geometry;
    this.context = this.open(canvas, 2 * SPREAD * half, 2 * SPREAD * half);
    this.open(this.flight, 4 * half, travel + 3 * half);
    Object.assign(this.flight.style, { position: 'absolute', left: 0, top: 0, pointerEvents: 'none' });
    this.flight.ariaHidden = 'true';
  }

  /** Something that shows has changed. */
  readonly repaint = (): void => {
    this.cancelFrame ??= clock.frame((time) => {
      this.cancelFrame = null;
      this.paint(time);
    });
  };

  playHit(): void {
    this.ripples = [...this.ripples, { since: null }].slice(-MOST_RIPPLES);
    if (this.sky) {
      this.flyers = [...this.flyers, { since: null }].slice(-MOST_FLYERS);
      if (!this.flight.isConnected) this.placeFlight(this.sky);
    }
    this.repaint();
  }

  /** Everything that flies is gone at once. */
  clear(): void {
    this.ripples = [];
    this.flyers = [];
    this.flight.remove();
    this.repaint();
  }

  dispose(): void {
    this.cancelFrame?.();
    this.flight.remove();
  }

  /** The list may have been scrolled since the last chevron flew. While a finger hits again and again it stands still. */
  private placeFlight(sky: HTMLElement): void {
    const { half, travel } = this.geometry;
    const [button, whole] = [this.canvas.getBoundingClientRect(), sky.getBoundingClientRect()];
    const x = button.left + button.width / 2 - whole.left - 2 * half;
    const y = button.top + button.height / 2 - whole.top - travel - half;
    this.flight.style.transform = `translate(${x}px, ${y}px)`;
    sky.append(this.flight);
  }

  private paint(time: number): void {
    this.ripples = stillMoving(this.ripples, time, RIPPLE_MS);
    this.flyers = stillMoving(this.flyers, time, FLYER_MS);
    this.paintButton(time);
    if (this.flyers.length > 0) this.paintFlight(time);
    else this.flight.remove();
    if (this.ripples.length + this.flyers.length > 0) this.repaint();
  }

  private paintButton(time: number): void {
    const { context, geometry, pixelRatio } = this;
    const { ring, glow, tapScale } = this.button();
    const left = 1 - ring.value;
    this.begin(context, SPREAD * geometry.half, SPREAD * geometry.half);
    for (const { since } of this.ripples) {
      const progress = (time - (since ?? time)) / RIPPLE_MS;
      paintHitRipple(context, geometry, { progress, glowing: glow.value > 0 ? left : null });
    }
    paintComboRing(context, geometry, left, glow.value);
    if (glow.value > 0) {
      this.bloom ??= drawBloom(geometry, pixelRatio);
      const side = this.bloom.width / pixelRatio;
      context.globalAlpha = glow.value;
      context.drawImage(this.bloom, -side / 2, -side / 2, side, side);
      context.globalAlpha = 1;
    }
    paintComboDisc(context, geometry, { scale: tapScale.value, glow: glow.value, left });
  }

  private paintFlight(time: number): void {
    const { half, travel } = this.geometry;
    const context = this.flight.getContext('2d') as CanvasRenderingContext2D;
    this.begin(context, 2 * half, travel + half);
    context.save();
    clipFlyers(context, this.geometry);
    for (const { since } of this.flyers)
      paintHitFlyer(context, this.geometry, (time - (since ?? time)) / FLYER_MS);
    context.restore();
  }

  private open(canvas: HTMLCanvasElement, width: number, height: number): CanvasRenderingContext2D {
    canvas.width = Math.ceil(width * this.pixelRatio);
    canvas.height = Math.ceil(height * this.pixelRatio);
    Object.assign(canvas.style, { width: `${width}px`, height: `${height}px` });
    return canvas.getContext('2d') as CanvasRenderingContext2D;
  }

  /** An empty canvas whose origin is the button's middle. */
  private begin(context: CanvasRenderingContext2D, x: number, y: number): void {
    context.resetTransform();
    context.clearRect(0, 0, context.canvas.width, context.canvas.height);
    context.scale(this.pixelRatio, this.pixelRatio);
    context.translate(x, y);
  }
}

function stillMoving(all: readonly Moving[], time: number, ms: number): Moving[] {
  for (const one of all) one.since ??= time;
  return all.filter(({ since }) => time - (since ?? time) < ms);
}
