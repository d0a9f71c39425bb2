/*
 * Shows a club's announcement as running text behind an icon and a fixed prefix, with a stock
 * sentence when there is none.
 */
import { pick } from '@/core/l10n/pick';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { RunningText } from '@/uikit/data-display/running-text/running-text';
import { w } from '@/uikit/foundation/design-units';
import styles from './live-fan-club-announcement-row.module.css';

/** What the anchor has to say to their club, in one line. */
export function LiveFanClubAnnouncementRow({ content }: { readonly content: string | null }) {
  // `||` rather than `??`, so that a text of nothing but spaces, empty once trimmed, also gives
  // way to the stock sentence.
  const said = content?.trim() || pick('暂无公告', 'No notice yet');
  return (
    <div className={styles.row}>
      <MvSvg icon={AppSvgIcon.liveManageNotify} size={w(14)} color="currentColor" />
      <RunningText
        className={styles.text}
        text={pick('团公告: ', 'Notice: ') + said}
        gap="50cqw"
        pace={36}
        shortest={3}
        longest={20}
      />
    </div>
  );
}
