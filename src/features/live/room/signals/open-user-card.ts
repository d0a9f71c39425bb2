import type { ScreenContext } from '@/router/screen-context';
import { roomSignal } from './room-signal';

/** Somebody's name has been tapped: their card opens over `screen`. What is known of them may be more elsewhere. */
export const openUserCardSignal = roomSignal<{
  readonly screen: ScreenContext;
  readonly userId: string;
  readonly nickName: string;
  readonly level: number;
}>('openUserCard');
