import { liveSystemPipChannel } from '../../channels/live-system-pip';
import { answering } from '../stand-in';

/** A browser begins by itself where it knows how; everywhere a button of the app does. */
const BY_ITSELF = 'enterpictureinpicture' as MediaSessionAction;

export const standIn = answering(liveSystemPipChannel, ({ tell }) => {
  const changed = (isOn: boolean) => () =>
    tell(liveSystemPipChannel, 'onPictureInPictureModeChanged', isOn as never);
  // These events don't bubble, but they can be caught on their way down.
  document.addEventListener('enterpictureinpicture', changed(true), true);
  document.addEventListener('leavepictureinpicture', changed(false), true);

  const begin = async () => {
    const picture = document.querySelector<HTMLVideoElement>('[data-native-view] video:last-child');
    tell(liveSystemPipChannel, 'onPrepareForPictureInPicture', undefined);
    await picture?.requestPictureInPicture();
  };

  return {
    setPictureInPicturePreferred({ enabled, allowAutoEnter }) {
      try {
        const isWanted = enabled && allowAutoEnter;
        navigator.mediaSession.setActionHandler(BY_ITSELF, isWanted ? () => begin().catch(() => {}) : null);
      } catch {
        // This browser never begins by itself.
      }
    },
  };
});
