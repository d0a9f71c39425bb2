import type { ReactNode } from 'react';
import type { ScreenContext } from '@/router/screen-context';
import { SheetLayer } from '@/uikit/feedback/bottom-sheet/sheet-layer';
import { MvMotion, mvMotion } from '@/uikit/foundation/theme/mv-theme';

export interface LiveFanClubBottomSheet {
  /** Read out when it opens. */
  readonly label: string;
  readonly content: ReactNode;
}

/** Slides a sheet about a fan club up over the screen. Ends with what it was closed with. */
export const showLiveFanClubBottomSheet = <R,>(
  screen: ScreenContext,
  { label, content }: LiveFanClubBottomSheet,
): Promise<R | undefined> =>
  screen.open<R>({
    enterMs: MvMotion.resolveDuration(mvMotion.overlayEnter),
    exitMs: MvMotion.resolveDuration(mvMotion.overlayExit),
    draw: () => (
      <SheetLayer label={label} avoidKeyboard={false}>
        {content}
      </SheetLayer>
    ),
  });
