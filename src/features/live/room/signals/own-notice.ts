import { roomSignal } from './room-signal';

/** What the viewer has done, for the whole room to hear. Makes the text of their name. */
export const ownNoticeSignal = roomSignal<(name: string) => string>('ownNotice');
