import { roomSignal } from './room-signal';

/** Somebody is to be spoken to: the chat's input opens with the name. */
export const focusChatInputSignal = roomSignal<{ readonly mention: string }>('focusChatInput');
