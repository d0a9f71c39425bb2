/**
 * The camera screen of a device: a look through the computer's camera, a shutter, and the choice to keep the photo.
 * Like every other application it sends this one to the background.
 */
import { deferred } from '@/core/async/deferred';
import { pick } from '@/core/l10n/pick';
import { coverApp } from './cover-app';
import type { StandInDevice } from './stand-in';
import './camera-app.css';

/** What the camera sees: a film, or where there is no camera a picture. */
export type Sight = HTMLVideoElement | HTMLImageElement;

/** Ends with the photo in the sight's own size, or with null. The screen is there before the camera sees anything. */
export async function openCameraApp(
  device: Pick<StandInDevice, 'tell' | 'takeBackKey'>,
  opening: Promise<Sight>,
): Promise<HTMLCanvasElement | null> {
  const screen = Object.assign(document.createElement('section'), { className: 'mv-frame camera-app' });
  const buttons = document.createElement('footer');
  const back = deferred<null>();
  const letGoOfBackKey = device.takeBackKey(() => back.resolve(null));
  const uncover = coverApp(device, screen);

  const choose = (view: HTMLElement, ...choices: readonly HTMLButtonElement[]) => {
    buttons.replaceChildren(...choices);
    screen.replaceChildren(view, buttons);
    // The button that was pressed has gone, and the keyboard with it.
    screen.focus();
    const choice = new Promise<HTMLButtonElement>((resolve) => {
      for (const one of choices) one.onclick = () => resolve(one);
    });
    return Promise.race([choice, back.promise]);
  };
  const leave = button(pick('取消', 'Cancel'));
  const shutter = Object.assign(button(''), { className: 'shutter', ariaLabel: pick('拍照', 'Take photo') });
  const again = button(pick('重拍', 'Retake'));
  const keep = button(pick('使用照片', 'Use photo'));

  try {
    const sight = await Promise.race([opening, choose(document.createElement('div'), leave)]);
    if (sight === null || sight instanceof HTMLButtonElement) return null;
    for (;;) {
      if ((await choose(sight, leave, shutter)) !== shutter) return null;
      const photo = photograph(sight);
      const next = await choose(photo, again, keep);
      if (next !== again) return next === keep ? photo : null;
    }
  } finally {
    letGoOfBackKey();
    uncover();
  }
}

function button(textContent: string): HTMLButtonElement {
  return Object.assign(document.createElement('button'), { textContent });
}

function photograph(sight: Sight): HTMLCanvasElement {
  const [width, height] =
    sight instanceof HTMLVideoElement
      ? [sight.videoWidth, sight.videoHeight]
      : [sight.naturalWidth, sight.naturalHeight];
  const photo = Object.assign(document.createElement('canvas'), { width, height });
  photo.getContext('2d')?.drawImage(sight, 0, 0);
  return photo;
}
