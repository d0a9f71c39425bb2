import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { ScreenContext } from '@/router/screen-context';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvAssetPicker } from '../album/mv-asset-picker';
import { type CropOptions, cropImage } from '../image-crop/crop-image';
import { whileLoading } from '../loading/global-loading';
import { askForImageSource } from './image-source-sheet';
import { baseName, type LocalFile } from './local-file';
import { takePhoto } from './take-photo';
import { uploadServiceProvider } from './upload-service';

export interface PickCropAndUploadOptions extends Partial<CropOptions> {
  /** Goes straight to the album, or else to the camera. */
  readonly galleryOnly?: boolean;
  readonly cameraOnly?: boolean;
  readonly skipCrop?: boolean;
  /** Of a photo that is taken now, in pixels; pictures of the album stay as they are. */
  readonly maxWidth?: number;
  readonly maxHeight?: number;
  /** Of such a photo, up to 100. */
  readonly imageQuality?: number;
}

export const MvImageUploader = {
  /**
   * Brings one picture of the user's into the storage. Answers its path there; null when the user wanted none or it
   * came to nothing, of which the user has been told.
   */
  async pickCropAndUpload(
    screen: ScreenContext,
    options: PickCropAndUploadOptions = {},
  ): Promise<string | null> {
    const { title = pick('我的头像', 'My Avatar'), galleryOnly, cameraOnly, skipCrop, ...rest } = options;
    const source = galleryOnly ? 'album' : cameraOnly ? 'camera' : await askForImageSource(screen, title);
    if (!source) return null;
    try {
      const picked = source === 'album' ? await fromAlbum(screen) : await fromCamera(screen, rest);
      if (!picked || !screen.isShown) return null;
      const image = skipCrop ? picked : await cropImage(screen, picked, { ...rest, title });
      if (!image || !screen.isShown) return null;
      if ((await image.blob()).size === 0) throw new Error('The picture is empty');
      const fileName = skipCrop ? baseName(picked.path) : picked.name;
      return await whileLoading(screen, () =>
        screen.container.read(uploadServiceProvider).uploadImage(image, { fileName }),
      );
    } catch (error) {
      Log.e('Failed to process and upload image', error);
      if (screen.isShown) MvToast.show(screen, pick('发生错误', 'An error occurred'));
      return null;
    }
  },
};

async function fromAlbum(screen: ScreenContext): Promise<LocalFile | null> {
  return screen.isShown ? MvAssetPicker.pickSingleImage(screen) : null;
}

function fromCamera(
  screen: ScreenContext,
  { maxWidth = 800, maxHeight = 800, imageQuality = 80 }: PickCropAndUploadOptions,
): Promise<LocalFile | null> {
  return takePhoto(screen, { maxWidth, maxHeight, quality: imageQuality });
}
