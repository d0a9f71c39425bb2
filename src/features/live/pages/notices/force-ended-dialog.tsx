/*
 * Tells an anchor that the platform has ended the broadcast and opens customer service if they
 * want to object. The notice goes into a card of reason, penalty and end of the ban, where rows
 * without a value are left out. The line about appealing closes the dialog with true, and that
 * result travels back through showNotice to the function that opened it.
 */
import { pick } from '@/core/l10n/pick';
import { formatChineseDateTimeFromBackend } from '@/core/time/date-formats';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { LiveRoomAnchorForceEndedNotice } from '../../room/signals/anchor-force-ended';
import { showNotice } from './notice-dialog';
import styles from './notice-dialog.module.css';
import { NoticePictures } from './notice-pictures';

/** The platform has ended the broadcast: why, for how long, and where to object. */
export async function showLiveAnchorForceEndedDialog(
  screen: ScreenContext,
  notice: LiveRoomAnchorForceEndedNotice,
): Promise<void> {
  // The notice's own button closes without a value, so isObjecting is true only after a tap on the
  // appeal.
  const isObjecting = await showNotice<boolean>(screen, {
    title: pick('直播已被平台强制结束', 'Live ended by the platform'),
    pictures: (
      <NoticePictures
        camera={AppSvgIcon.liveCheckEndedCamera}
        camcorder={AppSvgIcon.liveCheckEndedCamcorder}
        upwards={AppSvgIcon.liveCheckEndedUp}
        outcome={AppLocalImageEnum.liveCheckBan}
      />
    ),
    children: (
      <>
        <LiveAnchorForceEndedDetailCard {...notice} />
        <Appeal />
      </>
    ),
  });
  // Customer service opens after the dialog has closed, on the page's screen, and only if that is
  // still shown.
  if (isObjecting && screen.isShown) void AppRouteFacade.pushCustomerService(screen);
}

export function LiveAnchorForceEndedDetailCard({
  notice,
  durationName,
  permanent,
  endTime,
}: LiveRoomAnchorForceEndedNotice) {
  const name = durationName?.trim();
  // Three outcomes: a permanent ban is named as such; a duration such as ' 7 days ' is trimmed and
  // put into the sentence; a missing or blank one leaves a falsy value, and the row is dropped.
  const penalty = permanent
    ? pick('永久禁止开播', 'Permanently banned from broadcasting')
    : name && pick(`禁止开播${name}`, `Broadcasting banned for ${name}`);
  // A permanent ban has no end, so an endTime that comes with it is ignored.
  const until = permanent ? null : formatChineseDateTimeFromBackend(endTime);
  return (
    <dl className={styles.details}>
      <dt>{pick('原因', 'Reason')}</dt>
      <dd>
        {notice?.trim() ||
          pick(
            '因违反平台规范，本场直播已被强制结束。',
            'This live session was force-ended for violating platform rules.',
          )}
      </dd>
      {penalty && (
        <>
          <dt>{pick('处罚', 'Penalty')}</dt>
          <dd>{penalty}</dd>
        </>
      )}
      {until && (
        <>
          <dt>{pick('解禁时间', 'Unban time')}</dt>
          <dd>{until}</dd>
        </>
      )}
    </dl>
  );
}

function Appeal() {
  // Inside the notice this is the dialog's own screen, so close ends the dialog and not the page
  // below.
  const dialog = useScreen();
  return (
    <MvTapSurface className={styles.appeal} onTap={() => dialog.close(true)}>
      {pick('如有异议可联系客服申诉 >', 'Contact support to appeal >')}
    </MvTapSurface>
  );
}
