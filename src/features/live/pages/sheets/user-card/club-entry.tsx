/*
 * Shows the host's fan club on their card, with its name and member count, and leads to the club's
 * sheet. What is already known of the club is drawn at once, and a silent refresh on opening
 * brings it up to date. The club's sheet is not opened from here but asked for through a signal.
 */
import { useEffect } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { fanClubHomeProvider } from '@/shared/fan-club/fan-club-home';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { openClubSheetSignal } from '../../../room/signals/open-club-sheet';
import styles from './live-online-avatar.module.css';

/** The host's fan club, and the way to it. */
export function ClubEntry({ anchorId }: { readonly anchorId: string }) {
  const card = useScreen();
  const container = useContainer();
  const { status, data: club } = useWatch(fanClubHomeProvider(anchorId));
  // The header may have read it long ago.
  useEffect(() => {
    void container.handle(fanClubHomeProvider(anchorId)).refreshSilently();
  }, [container, anchorId]);
  const open = async () => {
    // The signal carries the page beneath, because this card is closed by then and cannot hold
    // another sheet.
    const page = await card.closeAndGoOn();
    if (page) container.handle(openClubSheetSignal).post(page);
  };
  // A dash stands for a count still being read; once the reading is over, a missing count becomes
  // 0.
  const members = status === 'loading' ? '-' : (club?.memberCount ?? 0);
  return (
    <MvTapSurface className={styles.club} onTap={() => void open()}>
      <img src={AppLocalImageEnum.liveFanClubIcon} alt="" />
      <span className={styles.clubName}>{club?.clubName?.trim() || pick('真爱团', 'Fan Club')}</span>
      <span className={styles.members}>{pick(`团成员:${members}`, `Members: ${members}`)}</span>
      <MvSvg icon={MvSvgIcon.rightArrow} size={w(14)} color="currentColor" />
    </MvTapSurface>
  );
}
