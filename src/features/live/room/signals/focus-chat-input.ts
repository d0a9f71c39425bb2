import { roomSignal } from './room-signal';

/** Somebody is to be spoken to: the chat's input opens, with `mention` put in where the caret is. */
export const focusChatInputSignal = roomSignal<{ readonly mention: string }>('focusChatInput');
