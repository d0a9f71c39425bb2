import type { Entry } from './entry';
import type { PageStack } from './page-stack';
import styles from './stack-view.module.css';

/** What a tap can mean. Each layer is one too, around what is only looked at. */
const TAPPABLE = 'a, button, [tabindex]';

/**
 * Takes away the taps of an impatient finger: on a screen that is on its way out, and the second half of a double tap where
 * the first has only just brought something under the finger (a page on its way, a dialog that has opened, what lay beneath
 * one that has closed, what takes the place of a button that has gone, the next tab where a bar of them has moved on).
 *
 * The browser taps what lies under a finger when it lifts, although that may have only just moved there, as in a chat that
 * goes on. What was pressed is meant, if it is still on the same screen.
 */
export function ignoreStrayTaps(
  root: HTMLElement,
  layers: ReadonlyMap<Entry, HTMLElement>,
  stack: PageStack,
): () => void {
  let pressed: readonly EventTarget[] = [];
  /** What a finger means, wherever it is when that lifts. A mouse may be let go beside it. */
  let meant: Element | null = null;
  let first: { click: MouseEvent; layer: Element | null; target: Element | null } | null = null;

  const press = (down: PointerEvent) => {
    if (!down.isPrimary) return;
    pressed = down.composedPath();
    meant = down.pointerType === 'touch' ? tappableAt(down) : null;
  };
  const isPressed = (click: MouseEvent) => {
    const target = tappableAt(click);
    return !target || pressed.length === 0 || pressed.includes(target);
  };
  const isLeaving = (layer: Element) =>
    stack.view.entries.some((entry) => entry.isLeaving && layers.get(entry) === layer);
  const isStray = (layer: Element, click: MouseEvent) => {
    if (!isPressed(click) || isLeaving(layer)) return true;
    if (click.detail === 1) return false;
    if (layer !== first?.layer) return true;
    if (!first.target?.contains(click.target as Node) && isSamePlace(click, first.click)) return true;
    return stack.view.entries.some(({ kind, progress }) => kind === 'page' && progress.isMoving);
  };
  const hear = (click: MouseEvent) => {
    // A key or the app itself: no finger.
    if (click.detail === 0) return;
    const layer = layerOf(click.target as Element);
    if (layer && root.contains(layer)) {
      const hasMoved =
        meant?.isConnected && !meant.contains(click.target as Node) && layerOf(meant) === layer;
      if (hasMoved || isStray(layer, click)) {
        click.stopPropagation();
        click.preventDefault();
      }
      // It stays a finger's: for a key, the combo button would give a second gift.
      if (hasMoved && click.detail === 1 && !isLeaving(layer))
        return void meant?.dispatchEvent(new MouseEvent('click', click));
    }
    if (click.detail === 1) first = { click, layer, target: tappableAt(click) };
  };
  document.addEventListener('pointerdown', press, true);
  document.addEventListener('click', hear, true);
  return () => {
    document.removeEventListener('pointerdown', press, true);
    document.removeEventListener('click', hear, true);
  };
}

const tappableAt = ({ target }: Event) => (target as Element).closest(TAPPABLE);

const layerOf = (element: Element) => element.closest(`.${styles.layer}`);

/** As far as a finger can tell. Some phones call two taps a double one that were further apart. */
const isSamePlace = (a: MouseEvent, b: MouseEvent): boolean =>
  Math.hypot(a.clientX - b.clientX, a.clientY - b.clientY) < 12;
