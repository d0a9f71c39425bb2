/** What the host draws over a picture in the small window: a title, a button that closes it, and the way it follows a finger. */
import type { PicturePlace, PictureWindow } from '../channels/media-surfaces';
import './small-window.css';

interface Heard {
  readonly onTap: () => void;
  readonly onClose: () => void;
  readonly onMove: (x: number, y: number) => void;
}

/** From here on a movement is a drag and not a shaky tap. */
const SLOP = 4.5;

export class SmallWindow {
  private readonly card = document.createElement('section');
  private readonly title = document.createElement('p');
  private readonly button = document.createElement('button');
  private at: { readonly place: PicturePlace; readonly window: PictureWindow } | null = null;
  private isDrag = false;

  constructor({ onTap, onClose, onMove }: Heard) {
    this.card.className = 'small-window';
    this.card.append(this.title, this.button);
    this.button.textContent = '×';
    this.button.onclick = onClose;
    this.card.onpointerdown = ({ clientX, clientY, pointerId, target }) => {
      if (target === this.button || !this.at) return;
      const { place, window } = this.at;
      this.isDrag = false;
      this.card.setPointerCapture(pointerId);
      this.card.onpointermove = (move) => {
        const [x, y] = [move.clientX - clientX, move.clientY - clientY];
        this.isDrag ||= Math.hypot(x, y) > SLOP;
        const { area } = window;
        const within = (at: number, from: number, room: number) => Math.max(from, Math.min(at, from + room));
        if (this.isDrag)
          onMove(
            within(place.x + x, area.x, area.width - place.width),
            within(place.y + y, area.y, area.height - place.height),
          );
      };
      const end = () => {
        this.card.onpointermove = null;
        this.card.onpointerup = null;
      };
      this.card.onpointercancel = end;
      this.card.onpointerup = end;
    };
    // With the click and not before it: a window that has gone by then would leave the click to what lies beneath.
    this.card.onclick = ({ target }) => {
      if (target !== this.button && !this.isDrag) onTap();
    };
    document.body.append(this.card);
  }

  place(place: PicturePlace, window: PictureWindow): void {
    this.at = { place, window };
    const { x, y, width, height, corner } = place;
    this.card.style.cssText = `left:${x}px;top:${y}px;width:${width}px;height:${height}px;border-radius:${corner}px`;
    this.title.textContent = window.title;
    this.button.ariaLabel = window.closeLabel;
  }

  remove(): void {
    this.card.remove();
  }
}

/** Those that are open, by the views that they show: one channel opens them, the end of a view closes its own. */
export const smallWindows = new Map<number, SmallWindow>();

export function closeSmallWindow(viewId: number): void {
  smallWindows.get(viewId)?.remove();
  smallWindows.delete(viewId);
}
