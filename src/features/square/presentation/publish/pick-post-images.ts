import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { MvFilePicker } from '@/shared/files/mv-file-picker';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';

/** Of one post. */
export const MOST_POST_IMAGES = 18;

export function tellMostPostImages(screen: ScreenContext): void {
  MvToast.show(
    screen,
    pick(`最多只能上传${MOST_POST_IMAGES}张图片`, `You can upload up to ${MOST_POST_IMAGES} images`),
  );
}

/** The addresses of pictures from the album, uploaded; none when the user wanted none, or was told that it failed. */
export async function pickPostImages(screen: ScreenContext, most: number): Promise<readonly string[]> {
  const { status, files } = await MvFilePicker.pickGalleryImagesAndUpload(screen, most);
  if (!screen.isShown || status === 'cancelled') return [];
  if (status === 'failed') {
    const message = pick(
      '图片处理失败，请重试或换一张普通照片',
      "Couldn't process the image. Try again or choose a regular photo.",
    );
    MvToast.show(screen, message, { type: 'error' });
  }
  return files.map(({ filePath }) => filePath);
}
