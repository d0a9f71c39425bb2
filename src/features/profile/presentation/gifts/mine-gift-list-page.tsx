/*
 * Shows the total of diamonds sent above a list of gifts grouped by month. The total comes from
 * the user's follow stats and the list from the sent gift controller, so they load apart from each
 * other. Picking a month in a header stores it in `chosen`, which selects another list, while the
 * total stays that of all months. Refreshing the list refreshes the stats too.
 */
import { useCallback, useState } from 'react';
import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import type { MonthOf } from '@/shared/months/month-of';
import { MvMonthHeaderText, MvMonthHeaderTextStyle } from '@/shared/months/mv-month-header-text';
import { MvMonthList } from '@/shared/months/mv-month-list';
import type { YearMonth } from '@/shared/months/year-month';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { mineFollowStatsControllerProvider } from '../identity/mine-follow-stats-controller';
import styles from './mine-gift-list-page.module.css';
import {
  type MineSentGiftRecord,
  mineSentGiftRecordsControllerProvider,
} from './mine-sent-gift-records-controller';
import { SentGiftRow } from './sent-gift-row';

/** What the signed-in user has given away, and how much that was in all. */
export function MineGiftListPage({ params }: PageProps<{ readonly userId: string }>) {
  // The selector narrows the stats to one number, which is 0 until they are there.
  const total = useWatch(
    mineFollowStatsControllerProvider(params.userId),
    (stats) => stats?.sendDiamondTotal ?? 0,
  );
  const stats = useHandle(mineFollowStatsControllerProvider(params.userId));
  // Null means all months, which is how the page opens. Once a month is picked, its controller
  // takes the place of the one for everything.
  const [chosen, choose] = useState<YearMonth | null>(null);
  // The state setter never changes, so the empty dependency list is enough and the header builder
  // keeps its identity across renders.
  const monthHeader = useCallback(
    ({ year, month }: MonthOf<MineSentGiftRecord>) => (
      <div className={styles.month}>
        <MvMonthHeaderText
          year={year}
          month={month}
          style={MvMonthHeaderTextStyle.lightCard}
          onPicked={choose}
        />
      </div>
    ),
    [],
  );
  return (
    <MvAppScaffold
      title={pick('礼物清单', 'Gift List')}
      backgroundMode="twoColors"
      body={
        <div className={styles.page}>
          <div className={styles.total}>
            {pick('送出钻石', 'Diamonds Sent')}
            <b>{diamonds(AmountFormatter.amount(total))}</b>
          </div>
          <div className={styles.list}>
            <MvMonthList
              list={mineSentGiftRecordsControllerProvider(chosen)}
              alsoRefresh={() => stats.refresh()}
              monthClassName={styles.card}
              monthHeader={monthHeader}
              entryBuilder={giftRow}
              entryKey={({ id }) => id}
              entryHeight={90}
              emptyView={nothing()}
              emptyMonth={nothing}
              failedMessage={pick('礼物清单加载失败', 'Failed to load gift list')}
              endText={pick('没有送礼记录了', 'No more gift records')}
            />
          </div>
        </div>
      }
    />
  );
}

/**
 * Made once at module level, so the list gets the same builder on each render.
 */
const giftRow = (gift: MineSentGiftRecord) => <SentGiftRow gift={gift} />;
/**
 * Serves twice: called for the view of an empty list, and passed on as a function for a month
 * without gifts. The second case arises when the chosen month has none, as its header must stay
 * for picking another.
 */
const nothing = () => (
  <EmptyView message={pick('暂无送出钻石记录', 'No diamonds sent yet')} picture={AppSvgIcon.mineNull} />
);
/**
 * Takes an amount that is already formatted and adds the unit: '250' becomes '250 diamonds' in
 * English.
 */
export const diamonds = (amount: string) => pick(`${amount}钻石`, `${amount} diamonds`);
