/*
 * Passes calls on to the pusher made under the identifier, or answers NOBODY when there is none.
 * Pushing, camera and microphone are started and stopped by separate calls, and nothing here ties
 * one to another.
 */
import { liveCloudPusherChannel } from '../../channels/live-cloud-pusher';
import { NOBODY, nativePushers } from '../media/live-cloud';
import { answering } from '../stand-in';

const of = (identifier: string) => nativePushers.get(identifier);

export const standIn = answering(liveCloudPusherChannel, () => ({
  startPush: ({ identifier, url }) => of(identifier)?.start(url) ?? NOBODY,
  stopPush: ({ identifier }) => of(identifier)?.stop() ?? NOBODY,
  startCamera: ({ identifier, frontCamera }) => of(identifier)?.startCamera(frontCamera) ?? NOBODY,
  // Switching is the same call as starting, with the side that is wanted now, not the one to
  // leave.
  switchCamera: ({ identifier, isFrontCamera }) => of(identifier)?.startCamera(isFrontCamera) ?? NOBODY,
  stopCamera: ({ identifier }) => of(identifier)?.stopCamera() ?? NOBODY,
  startMicrophone: ({ identifier }) => of(identifier)?.startMicrophone() ?? NOBODY,
  stopMicrophone: ({ identifier }) => of(identifier)?.stopMicrophone() ?? NOBODY,
  /** There is one quality of sound, and it is the wanted one. */
  setAudioQuality: () => 0,
  // The identifier is taken out, so only the settings reach the pusher.
  setVideoQuality: ({ identifier, ...settings }) => of(identifier)?.setQuality(settings) ?? NOBODY,
  setRenderView: ({ identifier, id }) => of(identifier)?.showIn(id) ?? NOBODY,
  clearRenderView: ({ identifier }) => of(identifier)?.leaveView() ?? NOBODY,
  // Type 1 alone asks for a mirrored picture; 0 or 2 passes false.
  setRenderMirror: ({ identifier, mirrorType }) => of(identifier)?.mirror(mirrorType === 1) ?? NOBODY,
  enableCustomVideoProcess: ({ identifier, enable }) => of(identifier)?.processPictures(enable) ?? NOBODY,
}));
