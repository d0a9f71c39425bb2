/*
 * Takes a photo with the computer's camera, or of a drawn scene where there is none. The camera is
 * opened first, its picture is handed to the camera screen as a promise, and the shot is scaled
 * down and lent as a file. Refusal, by switch or by the browser, ends as the same
 * 'camera_access_denied' error.
 */
import { clock } from '@/core/async/clock';
import { Env } from '@/core/config/env';
import { cameraChannel, type PhotoLimits } from '../../channels/camera';
import type { PermissionStatus } from '../../channels/permissions';
import { HostReportedError } from '../../host-errors';
import { openCameraApp, type Sight } from '../camera-app';
import { lendFile } from '../own-files';
import { answering } from '../stand-in';

export const standIn = answering(cameraChannel, (device) => ({
  async takePhoto(limits) {
    await device.switches.settled;
    // The switch is null unless set, and whatever status it then holds counts as a refusal here.
    if (device.switches.get<PermissionStatus | null>('permission.camera', null)) throw refused();
    // Not awaited, so the camera screen can open while the browser still asks for permission.
    const film = openCamera();
    try {
      const sight = film.then((opened): Promise<Sight> => (opened ? playing(opened) : drawnScene()));
      const photo = await openCameraApp(device, sight);
      return photo && lendFile(await withinLimits(photo, limits));
    } finally {
      // Who has left before it was open doesn't wait for it.
      void film.then(stop, () => {});
    }
  },
}));

/**
 * Until its tracks are stopped, the camera stays on. Null, for no camera, is fine.
 */
function stop(film: MediaStream | null): void {
  for (const track of film?.getTracks() ?? []) track.stop();
}

const refused = () => new HostReportedError('camera_access_denied');

/** Null on a computer without a camera. */
async function openCamera(): Promise<MediaStream | null> {
  try {
    return await navigator.mediaDevices.getUserMedia({ video: true });
  } catch (error) {
    // Only a refusal is an error; other failures, such as no device found, lead to the drawn
    // scene.
    if ((error as Error).name === 'NotAllowedError') throw refused();
    return null;
  }
}

async function playing(film: MediaStream): Promise<HTMLVideoElement> {
  const video = Object.assign(document.createElement('video'), { srcObject: film, muted: true });
  await video.play();
  return video;
}

async function drawnScene(): Promise<HTMLImageElement> {
  const image = new Image();
  image.crossOrigin = 'anonymous';
  image.src = `${Env.instance.assetCdnPrefix}pictures/post/cat/camera.webp`;
  await image.decode();
  return image;
}

async function withinLimits(photo: HTMLCanvasElement, limits: PhotoLimits): Promise<File> {
  // The 1 keeps small photos from being enlarged. A photo of 4000 by 3000 within 1000 by 1000 gets
  // the scale 0.25 and becomes 1000 by 750.
  const scale = Math.min(1, limits.maxWidth / photo.width, limits.maxHeight / photo.height);
  const [width, height] = [Math.round(photo.width * scale), Math.round(photo.height * scale)];
  const canvas = new OffscreenCanvas(width, height);
  canvas.getContext('2d')?.drawImage(photo, 0, 0, width, height);
  // The limits give quality in percent, the canvas wants 0 to 1: 80 becomes 0.8.
  const content = await canvas.convertToBlob({ type: 'image/jpeg', quality: limits.quality / 100 });
  return new File([content], `photo_${clock.now()}.jpg`, { type: content.type });
}
