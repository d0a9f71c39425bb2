/**
 * Shows a picture beneath the frame that cuts it out, and lets the fingers at it: one moves the picture, two zoom it,
 * and the frame's corners can be pulled.
 */
import { type Rect, rectWithin } from '@/uikit/flight/rect';
import type { Vector } from '@/uikit/gestures/vector';
import type { Corner } from './crop-frame';
import type { CropSession } from './crop-session';

export interface CropElements {
  readonly stage: HTMLElement;
  /** The part of the stage that the frame may fill. */
  readonly room: HTMLElement;
  /** Holds the corners, each named by `data-corner`. */
  readonly frame: HTMLElement;
}

/** How much a wheel scrolls for a zoom by `e`. */
const WHEEL = 500;

type Place = Pick<MouseEvent, 'clientX' | 'clientY'>;

/** Answers how to stop. */
export function followCropping(session: CropSession, { stage, room, frame }: CropElements): () => void {
  const fingers = new Map<number, Vector>();
  let corner: Corner | null = null;
  let sight = lookAt(session.shown, rectWithin(room, stage));

  const paint = () => {
    sight = lookAt(session.shown, rectWithin(room, stage));
    const { image, size, quarterTurns } = session;
    const middle = sight.onScreen({ x: size.width / 2, y: size.height / 2 });
    image.style.transform = `translate(${middle.x}px, ${middle.y}px) rotate(${quarterTurns * 90}deg) scale(${sight.scale}) translate(-50%, -50%)`;
    const start = sight.onScreen(session.frame);
    frame.style.transform = `translate(${start.x}px, ${start.y}px)`;
    frame.style.width = `${session.frame.width * sight.scale}px`;
    frame.style.height = `${session.frame.height * sight.scale}px`;
  };
  /** A finger is followed at once; a turn or a released corner takes a moment. */
  const follow = (isHeld: boolean) => stage.toggleAttribute('data-held', isHeld);
  const pointOf = ({ clientX, clientY }: Place): Vector => {
    const origin = stage.getBoundingClientRect();
    return { x: clientX - origin.x, y: clientY - origin.y };
  };

  const listening = new AbortController();
  const on = <K extends keyof HTMLElementEventMap>(name: K, run: (event: HTMLElementEventMap[K]) => void) =>
    stage.addEventListener(name, run, { signal: listening.signal, passive: false });

  on('pointerdown', (event) => {
    stage.setPointerCapture(event.pointerId);
    follow(true);
    if (fingers.size === 0) corner = ((event.target as HTMLElement).dataset.corner as Corner) ?? null;
    fingers.set(event.pointerId, pointOf(event));
  });
  on('pointermove', (event) => {
    if (!fingers.has(event.pointerId)) return;
    const before = spanOf([...fingers.values()]);
    fingers.set(event.pointerId, pointOf(event));
    if (corner) return session.pull(corner, sight.inPicture(pointOf(event)));
    const after = spanOf([...fingers.values()]);
    const [from, to] = [sight.inPicture(before.middle), sight.inPicture(after.middle)];
    session.move({ x: from.x - to.x, y: from.y - to.y });
    if (before.width > 0) session.zoom(after.width / before.width, sight.inPicture(after.middle));
  });
  const lift = (event: PointerEvent) => {
    if (!fingers.delete(event.pointerId) || fingers.size > 0) return;
    corner = null;
    follow(false);
    session.settle();
  };
  on('pointerup', lift);
  on('pointercancel', lift);
  on('wheel', (event) => {
    event.preventDefault();
    session.zoom(Math.exp(-event.deltaY / WHEEL), sight.inPicture(pointOf(event)));
  });

  stage.prepend(session.image);
  const sizes = new ResizeObserver(paint);
  sizes.observe(room);
  const stopPainting = session.listen(paint);
  return () => {
    listening.abort();
    sizes.disconnect();
    stopPainting();
    session.image.remove();
  };
}

/** How the picture lies on the screen when the room is filled with `shown`. */
function lookAt(shown: Rect, room: Rect) {
  const scale = Math.min(room.width / shown.width, room.height / shown.height);
  const origin = {
    x: room.x + room.width / 2 - (shown.x + shown.width / 2) * scale,
    y: room.y + room.height / 2 - (shown.y + shown.height / 2) * scale,
  };
  return {
    scale,
    onScreen: ({ x, y }: Vector): Vector => ({ x: origin.x + x * scale, y: origin.y + y * scale }),
    inPicture: ({ x, y }: Vector): Vector => ({ x: (x - origin.x) / scale, y: (y - origin.y) / scale }),
  };
}

/** The middle of the first two fingers, and how far they are apart; 0 for a single one. */
function spanOf([first, second]: readonly Vector[]): { middle: Vector; width: number } {
  const a = first as Vector;
  const b = second ?? a;
  return { middle: { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 }, width: Math.hypot(a.x - b.x, a.y - b.y) };
}
