/*
 * Shows the clubs of one period, the first three on the podium and the others as rows below. The
 * podium gets the full list and finds its clubs by rank, while the rows take those from rank 4 on.
 */
import { pick } from '@/core/l10n/pick';
import type { FanClubClubRankItem } from '@/shared/fan-club/fan-club-club-rank-item';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { w } from '@/uikit/foundation/design-units';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { FanClubRankListRow } from './fan-club-rank-list-row';
import styles from './fan-club-rank-period-body.module.css';
import { FanClubRankPodium } from './fan-club-rank-podium';

/** Who stands on the podium isn't in the list. */
const FIRST_IN_LIST = 4;

/** The clubs of a day or a month. Without any it waits for them. */
export function FanClubRankPeriodBody({
  items,
}: {
  readonly items: readonly FanClubClubRankItem[] | undefined;
}) {
  // Undefined means there is no answer yet. An empty list passes, and shows a vacant podium over
  // `NoRows`.
  if (!items)
    return (
      <div className={styles.waiting}>
        <MvLoadingIndicator />
      </div>
    );
  // By rank, not by position: of the ranks 1, 2 and 4 the last is listed, and the third place
  // stays vacant.
  const listed = items.filter(({ rank }) => rank >= FIRST_IN_LIST);
  return (
    <MvScrollView>
      <div className={styles.body}>
        <FanClubRankPodium entries={items} />
        <div className={styles.panel}>
          {listed.length > 0 ? (
            listed.map((item) => <FanClubRankListRow key={`${item.rank} ${item.profileId}`} item={item} />)
          ) : (
            <NoRows />
          )}
        </div>
      </div>
    </MvScrollView>
  );
}

/**
 * Also shown when there are clubs, but none beyond the third place.
 */
function NoRows() {
  return (
    <div className={styles.empty}>
      <MvSvg icon={AppSvgIcon.mineNull} size={w(160)} />
      {pick('新秀舞台，等你上榜闪耀！', 'Rising stage awaits your spotlight!')}
    </div>
  );
}
