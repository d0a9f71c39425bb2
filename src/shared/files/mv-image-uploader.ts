import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { ScreenContext } from '@/router/screen-context';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { choosePhoto } from '../album/choose-photo';
import { ensureCommunityLogin } from '../community/ensure-community-login';
import { type CropOptions, cropImage } from '../image-crop/crop-image';
import { whileLoading } from '../loading/global-loading';
import { baseName } from './local-file';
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
   * came to nothing, of which the user has been told. A guest signs in first: it belongs to an account.
   */
  async pickCropAndUpload(
    screen: ScreenContext,
    options: PickCropAndUploadOptions = {},
  ): Promise<string | null> {
    const { title = pick('我的头像', 'My Avatar'), galleryOnly, cameraOnly, skipCrop, ...rest } = options;
    const { maxWidth = 800, maxHeight = 800, imageQuality: quality = 80 } = rest;
    if (!(await ensureCommunityLogin(screen))) return null;
    const source = galleryOnly ? 'album' : cameraOnly ? 'camera' : undefined;
    try {
      const picked = await choosePhoto(screen, { title, source, maxWidth, maxHeight, quality });
      if (!picked) return null;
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
