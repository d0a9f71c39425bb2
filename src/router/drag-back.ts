import type { Entry } from './entry';
import type { PageStack } from './page-stack';

/** From here on a movement is a drag and not a shaky tap. */
const SLOP = 8;
/** A page dragged this far, or thrown this fast (pages a second), is closed. */
const FAR = 0.4;
const FAST = 1.5;
/** A finger that rested this long before it let go throws nothing. */
const REST_MS = 100;

/** Lets a finger that comes in over the left edge drag the page away. A page that guards its back button is asked. */
export function dragBack(edge: HTMLElement, entry: Entry, stack: PageStack): () => void {
  let start: { readonly id: number; readonly x: number; readonly width: number } | null = null;
  let last = { progress: 1, time: 0, speed: 0 };
  let isDragging = false;

  const down = (event: PointerEvent) => {
    if (start) return;
    isDragging = false;
    if (stack.view.top !== entry || !stack.canPop) return;
    start = { id: event.pointerId, x: event.clientX, width: edge.parentElement?.clientWidth || 1 };
    last = { progress: 1, time: event.timeStamp, speed: 0 };
    edge.setPointerCapture(event.pointerId);
  };
  const move = (event: PointerEvent) => {
    if (event.pointerId !== start?.id) return;
    const distance = event.clientX - start.x;
    if (!isDragging && distance < SLOP) return;
    isDragging = true;
    const progress = 1 - distance / start.width;
    const time = Math.max(1, event.timeStamp - last.time);
    last = { progress, time: event.timeStamp, speed: ((last.progress - progress) / time) * 1000 };
    if (entry.guards.length === 0) stack.drag(entry, progress);
  };
  const end = (event: PointerEvent) => {
    if (event.pointerId !== start?.id) return;
    start = null;
    if (!isDragging) return;
    const isThrown = last.speed > FAST && event.timeStamp - last.time < REST_MS;
    const close = event.type === 'pointerup' && (last.progress < 1 - FAR || isThrown);
    if (entry.guards.length === 0) stack.endDrag(entry, close);
    else if (close) void stack.back();
  };
  const tap = (event: MouseEvent) => !isDragging && tapBeneath(edge, event);

  const events = { pointerdown: down, pointermove: move, pointerup: end, pointercancel: end, click: tap };
  for (const [name, listener] of Object.entries(events))
    edge.addEventListener(name, listener as EventListener);
  return () => {
    for (const [name, listener] of Object.entries(events))
      edge.removeEventListener(name, listener as EventListener);
  };
}

/** The edge lies over the page's own controls, and a tap is meant for them. */
function tapBeneath(edge: HTMLElement, { clientX, clientY }: MouseEvent): void {
  const beneath = document.elementsFromPoint(clientX, clientY).find((element) => element !== edge);
  beneath?.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, clientX, clientY }));
}
