import type { ReactNode } from 'react';
import type { ScreenContext } from '@/router/screen-context';
import { openSheet } from '@/uikit/feedback/bottom-sheet/open-sheet';

export interface LiveFanClubBottomSheet {
  /** Read out when it opens. */
  readonly label: string;
  readonly content: ReactNode;
}

/** Slides a sheet about a fan club up over the screen. Ends with what it was closed with. */
export const showLiveFanClubBottomSheet = <R,>(
  screen: ScreenContext,
  { label, content }: LiveFanClubBottomSheet,
): Promise<R | undefined> => openSheet<R>(screen, { label, children: content });
