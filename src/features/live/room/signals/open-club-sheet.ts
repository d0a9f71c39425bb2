import type { ScreenContext } from '@/router/screen-context';
import { roomSignal } from './room-signal';

/** The viewer wants what only members of the host's fan club have. The club's sheet opens over this screen. */
export const openClubSheetSignal = roomSignal<ScreenContext>('openClubSheet');
