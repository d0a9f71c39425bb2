/*
 * Shows an anchor a reminder about the content of the broadcast, with a row of pictures above the
 * text. The promise resolves when the notice has been closed and carries no answer.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { showNotice } from './notice-dialog';
import styles from './notice-dialog.module.css';
import { NoticePictures } from './notice-pictures';

/** Moderation minds what is seen in the running broadcast. */
export async function showLiveAnchorContentWarningDialog(
  screen: ScreenContext,
  message: string | null,
): Promise<void> {
  // The message is trimmed before it is judged: null, '' and '   ' all give the general sentence,
  // so the notice isn't left without text.
  await showNotice(screen, {
    title: pick('直播内容提醒', 'Live content reminder'),
    pictures: (
      <NoticePictures
        camera={AppSvgIcon.liveCheckCamera}
        camcorder={AppSvgIcon.liveCheckCamcorder}
        upwards={AppSvgIcon.liveCheckUp}
        outcome={AppLocalImageEnum.liveCheckUpWarning}
      />
    ),
    children: (
      <p className={styles.text}>
        {message?.trim() ||
          pick('请注意直播内容的健康积极向上！', 'Please keep live content healthy and positive!')}
      </p>
    ),
  });
}
