import type { PhotoLimits } from '@/host/channels/camera';
import type { ScreenContext } from '@/router/screen-context';
import { askForImageSource, type ImageSource } from '../files/image-source-sheet';
import type { LocalFile } from '../files/local-file';
import { takePhoto } from '../files/take-photo';
import { MvAssetPicker } from './mv-asset-picker';

export interface ChoosePhotoOptions extends Partial<PhotoLimits> {
  /** Heads the question where the photo is to come from. */
  readonly title: string;
  /** In place of that question. */
  readonly source?: ImageSource | undefined;
}

/**
 * Lets the user take a photo or choose one from the album. Null when they want none, or when the screen has gone. It
 * fails where the camera can't be had.
 *
 * Call it in the tap's own handler, with nothing awaited before: a browser opens files and cameras only shortly after one.
 */
export async function choosePhoto(
  screen: ScreenContext,
  { title, source, maxWidth = 1200, maxHeight = 1200, quality = 80 }: ChoosePhotoOptions,
): Promise<LocalFile | null> {
  const from = source ?? (await askForImageSource(screen, title));
  if (!from || !screen.isShown) return null;
  const photo =
    from === 'album'
      ? await MvAssetPicker.pickSingleImage(screen)
      : await takePhoto(screen, { maxWidth, maxHeight, quality });
  return screen.isShown ? photo : null;
}
