/*
 * Frames a club's sheet with decorative hearts, a bar of two tabs and a body below it. The tab bar
 * and the pager share the caller's controller, which keeps the chosen tab and the visible page in
 * step. A notice takes the place of the pager, while the tabs stay where they are.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { r, sp, w } from '@/uikit/foundation/design-units';
import { MvTabBar } from '@/uikit/navigation/tab-bar/mv-tab-bar';
import { Pager } from '@/uikit/pager/pager';
import type { PagerController } from '@/uikit/pager/pager-controller';
import styles from './live-fan-club-sheet-shell.module.css';

export interface LiveFanClubSheetShellProps {
  /**
   * Also the name of the CSS class that is put on the sheet.
   */
  readonly ground: 'white' | 'grey';
  /**
   * Goes into the second tab's title: 12 gives `Members (12)`.
   */
  readonly memberCount: number;
  /**
   * Made and owned by the caller. The pager's count of 2 has to match the number of tabs.
   */
  readonly pages: PagerController;
  /** In place of both pages. */
  readonly notice?: ReactNode;
  /**
   * Page 0, under the first tab; `members` is shown for the other index. Changing their order
   * means changing the tab titles too.
   */
  readonly club: ReactNode;
  readonly members: ReactNode;
}

/** A club's sheet: the club itself, and beside it its members. */
export function LiveFanClubSheetShell({
  ground,
  memberCount,
  pages,
  notice,
  club,
  members,
}: LiveFanClubSheetShellProps) {
  return (
    <div className={`${styles.sheet} ${styles[ground]}`}>
      <div className={styles.hearts} aria-hidden="true">
        {[styles.large, styles.middle, styles.small].map((size) => (
          <img key={size} src={AppLocalImageEnum.liveFanLove} alt="" className={size} />
        ))}
      </div>
      <MvTabBar
        type="custom"
        controller={pages}
        tabs={[pick('真爱团', 'Fan club'), pick(`团成员(${memberCount})`, `Members (${memberCount})`)]}
        height={w(44)}
        labelPadding="0 4px"
        labelStyle={{ fontSize: sp(14), fontWeight: 500, color: '#272727' }}
        unselectedLabelStyle={{ fontSize: sp(13), fontWeight: 400, color: '#333333' }}
        indicatorColor="#ff0c71"
        indicatorWidth={w(14)}
        indicatorHeight={2}
        indicatorRadius={r(2)}
      />
      <div className={styles.body}>
        {notice || (
          <Pager controller={pages} count={2} keepPages page={(index) => (index === 0 ? club : members)} />
        )}
      </div>
    </div>
  );
}
