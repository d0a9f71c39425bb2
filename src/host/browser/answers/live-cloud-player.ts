/*
 * Passes calls on to the player made under the identifier, or answers NOBODY when there is none.
 * Pausing and freezing are one state here: both go to `freeze`, so `resumeVideo` also lets go of a
 * picture held by `freezeVideoFrame`.
 */
import { liveCloudPlayerChannel } from '../../channels/live-cloud-player';
import { NOBODY, nativePlayers } from '../media/live-cloud';
import { answering } from '../stand-in';

const of = (identifier: string) => nativePlayers.get(identifier);
/** This player keeps a second's worth at most, fills its view and leaves its last picture, whatever it is told. */
const asItIs = () => 0;

export const standIn = answering(liveCloudPlayerChannel, () => ({
  // A 0 from the player passes through `??`; with `||` it would become NOBODY, here and in the
  // calls below.
  startLivePlay: ({ identifier, url }) => of(identifier)?.start(url) ?? NOBODY,
  stopPlay: ({ identifier }) => of(identifier)?.stop() ?? NOBODY,
  setRenderView: ({ identifier, id }) => of(identifier)?.showIn(id) ?? NOBODY,
  setRenderFillMode: asItIs,
  setCacheParams: asItIs,
  setFrameRetentionEnabled: asItIs,
  setPlayoutVolume: ({ identifier, volume }) => of(identifier)?.setVolume(volume) ?? NOBODY,
  pauseVideo: ({ identifier }) => of(identifier)?.freeze(true) ?? NOBODY,
  resumeVideo: ({ identifier }) => of(identifier)?.freeze(false) ?? NOBODY,
  freezeVideoFrame: ({ identifier }) => of(identifier)?.freeze(true) ?? NOBODY,
  releaseVideoFrame: ({ identifier }) => of(identifier)?.freeze(false) ?? NOBODY,
  clearVideoFrame: ({ identifier }) => of(identifier)?.wipe() ?? NOBODY,
  enablePictureInPicture: ({ identifier, enable }) =>
    of(identifier)?.enablePictureInPicture(enable) ?? NOBODY,
}));
