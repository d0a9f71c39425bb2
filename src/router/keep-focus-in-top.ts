import { nextFrame } from '../core/async/after-frame';
import type { Entry } from './entry';
import type { PageStack } from './page-stack';

/**
 * Keeps the keyboard's focus in the highest entry, and gives it back to where it was when that entry becomes the
 * highest again. What lies outside the stack (notices, the global loading card) may take it at any time.
 */
export function keepFocusInTop(
  root: HTMLElement,
  layers: ReadonlyMap<Entry, HTMLElement>,
  stack: PageStack,
): () => void {
  const last = new WeakMap<Entry, HTMLElement>();
  let top: Entry | null = null;

  const give = (entry: Entry) => {
    const layer = layers.get(entry);
    if (!layer) return;
    if (!layer.contains(document.activeElement)) {
      const before = last.get(entry);
      const target = before?.isConnected && !opensKeyboard(before) ? before : layer;
      target.focus({ preventScroll: true });
    }
    dropStrayCaret();
  };
  const follow = () => {
    const next = stack.view.top;
    if (next === top) return;
    top = next;
    // By then the new layer is mounted, and the finger that opened it has its answer: focusing lays the page out.
    if (next) void nextFrame().then(() => stack.view.top === next && give(next));
  };
  const watch = (event: FocusEvent) => {
    if (!top) return;
    const target = event.target as HTMLElement;
    if (layers.get(top)?.contains(target)) last.set(top, target);
    else if (top.kind === 'overlay' || stack.isCovered(top)) give(top);
  };

  follow();
  const stop = stack.subscribe(follow);
  root.addEventListener('focusin', watch);
  root.addEventListener('click', dropStrayCaret);
  return () => {
    stop();
    root.removeEventListener('focusin', watch);
    root.removeEventListener('click', dropStrayCaret);
  };
}

/**
 * A tap, or a field that has gone, leaves a caret in plain text. Nobody sees it, but the browser works out its place in
 * every frame: a seventh of what a running list may cost.
 */
function dropStrayCaret(): void {
  const selection = getSelection();
  if (selection?.type === 'Caret' && !(document.activeElement && opensKeyboard(document.activeElement)))
    selection.removeAllRanges();
}

function opensKeyboard(element: Element): boolean {
  return element.matches(
    'input:not([type=checkbox], [type=radio], [type=button]), textarea, [contenteditable]',
  );
}
