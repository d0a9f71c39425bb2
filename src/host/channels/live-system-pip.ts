import { channel, method } from '../channel';
import { nothing } from '../shapes';

/**
 * The system's picture-in-picture for a live room.
 *
 * - `setPictureInPicturePreferred` says whether it is wanted, and whether the host may begin it by itself when the user
 *   leaves the application.
 * - `onPrepareForPictureInPicture` comes just before it begins, `onPictureInPictureModeChanged` with true when it has
 *   begun; anything else means that it is over.
 */
export const liveSystemPipChannel = channel(
  'morvane/live_system_pip',
  {
    setPictureInPicturePreferred: method<{ enabled: boolean; allowAutoEnter: boolean }, void>(nothing),
  },
  {
    onPictureInPictureModeChanged: (isOn: unknown) => isOn === true,
    onPrepareForPictureInPicture: nothing,
  },
);
