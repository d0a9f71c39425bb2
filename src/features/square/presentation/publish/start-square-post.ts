/*
 * Takes the user from the wish to post to the page where the post is made. The order is login,
 * choice in the sheet, preparation of the compose route, and then the chosen entry of `ways`.
 * Album and camera upload first and open the next page with the addresses. Giving up at a step
 * before that page ends in false.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { ensureCommunityLogin } from '@/shared/community/ensure-community-login';
import { MvImageUploader } from '@/shared/files/mv-image-uploader';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MOST_POST_IMAGES, pickPostImages } from './pick-post-images';
import {
  type SquarePublishEntryAction,
  showSquarePublishEntrySheet,
} from './show-square-publish-entry-sheet';

/**
 * Goes into the camera's options; the album's way passes none of these.
 */
const PHOTO = { maxWidth: 1600, maxHeight: 1600, imageQuality: 86 };

/** Leads to a new post, by way of the album, the camera or a text. Answers whether one was published. */
export async function startSquarePost(screen: ScreenContext): Promise<boolean> {
  if (!(await ensureCommunityLogin(screen))) return false;
  const action = await showSquarePublishEntrySheet(screen);
  if (!action || !screen.isShown || !(await AppRouteFacade.prepareCommunityPostCompose(screen))) return false;
  // A page closed without a result counts as nothing published.
  return (await ways[action](screen)) ?? false;
}

const ways: Record<SquarePublishEntryAction, (screen: ScreenContext) => Promise<boolean | undefined>> = {
  async album(screen) {
    const images = await pickPostImages(screen, MOST_POST_IMAGES);
    // An empty list, as after a cancelled pick, opens no page.
    return images.length > 0 && AppRouteFacade.pushCommunityPostCompose(screen, images);
  },

  async camera(screen) {
    const photo = await MvImageUploader.pickCropAndUpload(screen, {
      ...PHOTO,
      cameraOnly: true,
      skipCrop: true,
      title: pick('发动态', 'Post'),
    });
    // The upload takes time, so the screen is checked again before a page is pushed from it.
    return photo !== null && screen.isShown && AppRouteFacade.pushCommunityPostCompose(screen, [photo]);
  },

  writeText: (screen) => AppRouteFacade.pushCommunityWriteThought(screen),
};
