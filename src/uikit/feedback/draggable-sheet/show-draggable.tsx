import { type ReactNode, useEffect, useState } from 'react';
import { AnimatedValue } from '@/core/motion/animated-value';
import type { ScreenContext } from '@/router/screen-context';
import { Late } from '@/uikit/foundation/late';
import { MvMotion, mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { MvBottomSheet } from '../bottom-sheet/mv-bottom-sheet';
import { moveSheet } from './drag-sheet';
import { DraggableSheet } from './draggable-sheet';

const INITIAL = 0.8;
const MAX = 0.92;
/** From here on it looks like a page: square, with a way back to the sheet that it was. */
const FULL = MAX - 0.001;

/** A sheet for long content: it opens at four fifths of the screen and grows under the finger until it looks like a page. */
export function showDraggable<R = unknown>(screen: ScreenContext, child: ReactNode): Promise<R | undefined> {
  return screen.open<R>({
    enterMs: MvMotion.resolveDuration(mvMotion.overlayEnter),
    exitMs: MvMotion.resolveDuration(mvMotion.overlayExit),
    draw: () => <DraggableBottomSheet>{child}</DraggableBottomSheet>,
  });
}

function DraggableBottomSheet({ children }: { children: ReactNode }) {
  const [size] = useState(() => new AnimatedValue(INITIAL));
  const [isFull, setFull] = useState(false);
  useEffect(() => size.listen((part) => setFull(part >= FULL)), [size]);
  return (
    <DraggableSheet size={size} min={0.45} max={MAX} snaps={[INITIAL, MAX]}>
      <MvBottomSheet expand roundedTop={!isFull} showBack={isFull} onBack={() => moveSheet(size, INITIAL)}>
        <Late>{children}</Late>
      </MvBottomSheet>
    </DraggableSheet>
  );
}
