import type { MvDrawerInteractiveController } from '@/uikit/feedback/drawer/mv-drawer-interactive-controller';
import { followPan } from '@/uikit/gestures/follow-pan';

/**
 * A finger that sets off to the left pulls the side panel out, unless something nearer takes it: a strip that can still
 * follow, or the pages, which leave it alone on the last tab. `stays` is what the panel never takes a finger from.
 */
export function followSidePanel(
  root: HTMLElement,
  panel: MvDrawerInteractiveController,
  stays: () => Element | null,
): () => void {
  return followPan(root, {
    axis: 'x',
    begin: ({ x }, from) => {
      if (x >= 0 || stays()?.contains(from)) return false;
      panel.beginDrag();
      return true;
    },
    move: (by) => panel.dragBy(by),
    end: ({ x }) => void panel.endDrag(x),
    cancel: () => void panel.endDrag(),
  });
}
