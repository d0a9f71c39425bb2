/*
 * Remembers the chosen sound mode and calls it active while at least one pusher exists.
 */
import { type LiveSoundMode, liveSoundChannel } from '../../channels/live-sound';
import { nativePushers } from '../media/live-cloud';
import { answering } from '../stand-in';

export const standIn = answering(liveSoundChannel, () => {
  let selectedMode: LiveSoundMode = 'standard';
  const read = () => {
    const isActive = nativePushers.size > 0;
    return {
      supported: true,
      selectedMode,
      activeMode: isActive ? selectedMode : null,
      phase: isActive ? ('active' as const) : ('idle' as const),
      failure: null,
    };
  };
  return {
    read,
    setMode({ mode }) {
      // A mode chosen before there is a pusher is kept, and `activeMode` stays null until one
      // exists.
      selectedMode = mode;
      return read();
    },
  };
});
