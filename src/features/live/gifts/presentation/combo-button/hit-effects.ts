/**
 * The canvases of a combo button: one around it, and one over the whole screen, since chevrons fly out of the list in which
 * the button stands. A worker paints them.
 */
import { type Cancel, clock } from '@/core/async/clock';
import { comboGeometry } from './combo-geometry';
import type { ComboLook } from './combo-painter';
import type { ComboPainterMessage } from './combo-painter-worker';
import ComboPainterWorker from './combo-painter-worker?worker';
import { FLYER_MS } from './paint-hit-flyer';

/** The canvas around the button is so many times as wide, for what spreads from it. */
const SPREAD = 2;

let painter: Worker | null = null;

/** Opened with the gift sheet, the painter is there when the first button needs it. */
export function openComboPainter(): Worker {
  if (painter) return painter;
  painter = new ComboPainterWorker();
  // Its code couldn't be had: the next button asks anew.
  painter.onerror = () => {
    painter = null;
  };
  return painter;
}

export class HitEffects {
  private readonly painter = openComboPainter();
  private readonly geometry = comboGeometry();
  private readonly around: HTMLCanvasElement;
  private readonly flight: HTMLCanvasElement;
  private endFlight: Cancel = () => {};

  /** `sky`, if there is one, is where chevrons may fly. */
  constructor(
    private readonly button: HTMLElement,
    private readonly sky: HTMLElement | null,
  ) {
    const { geometry } = this;
    const { half, travel } = geometry;
    this.around = canvasOf(2 * SPREAD * half, 2 * SPREAD * half);
    Object.assign(this.around.style, { top: '50%', left: '50%', translate: '-50% -50%' });
    button.prepend(this.around);
    this.flight = canvasOf(4 * half, travel + 3 * half);
    const around = this.around.transferControlToOffscreen();
    const flight = this.flight.transferControlToOffscreen();
    this.tell({ open: { around, flight, geometry, pixelRatio: devicePixelRatio } }, [around, flight]);
  }

  show(look: Partial<ComboLook>): void {
    this.tell({ look });
  }

  playHit(): void {
    if (this.sky && !this.flight.isConnected) this.placeFlight(this.sky);
    this.endFlight();
    this.endFlight = clock.after(2 * FLYER_MS, () => this.flight.remove());
    this.tell('hit');
  }

  /** Everything that flies is gone at once. */
  clear(): void {
    this.flight.remove();
    this.tell('clear');
  }

  dispose(): void {
    this.endFlight();
    this.flight.remove();
    this.around.remove();
    this.tell('close');
  }

  /** The list may have been scrolled since the last chevron flew. While a finger hits again and again it stands still. */
  private placeFlight(sky: HTMLElement): void {
    const { half, travel } = this.geometry;
    const [button, whole] = [this.button.getBoundingClientRect(), sky.getBoundingClientRect()];
    const x = button.left + button.width / 2 - whole.left - 2 * half;
    const y = button.top + button.height / 2 - whole.top - travel - half;
    this.flight.style.transform = `translate(${x}px, ${y}px)`;
    sky.append(this.flight);
  }

  private tell(message: ComboPainterMessage, transfer: Transferable[] = []): void {
    this.painter.postMessage(message, transfer);
  }
}

function canvasOf(width: number, height: number): HTMLCanvasElement {
  const canvas = document.createElement('canvas');
  canvas.width = Math.ceil(width * devicePixelRatio);
  canvas.height = Math.ceil(height * devicePixelRatio);
  canvas.ariaHidden = 'true';
  Object.assign(canvas.style, {
    position: 'absolute',
    top: 0,
    left: 0,
    width: `${width}px`,
    height: `${height}px`,
    pointerEvents: 'none',
  });
  return canvas;
}
