import type { ScreenContext } from '@/router/screen-context';
import { roomSignal } from './room-signal';

/** The viewer wants to give something. The sheet opens over this screen. */
export const openGiftSheetSignal = roomSignal<ScreenContext>('openGiftSheet');
