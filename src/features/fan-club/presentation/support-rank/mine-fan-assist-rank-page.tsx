/*
 * Shows who supports an anchor most, by day, week and month, with the first three on a podium and
 * the others in a list below. The route may name a period and an anchor; the signed-in user stands
 * in for a missing anchor. Each tab waits until it is first looked at before it mounts its rank,
 * which then loads through the controller for that anchor and period. The podium and the list
 * share the same rows and divide them by rank number, not by position.
 */
import { useEffect, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import type { FanClubRankItemDto } from '@/core/network/api/fan-club/fan-club-dto';
import { genderOfWord } from '@/core/network/api/live/live-audience-dto';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { MvGenderBadge } from '@/shared/badges/mv-gender-badge';
import { MvUserLevelBadge } from '@/shared/badges/mv-user-level-badge';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvListView } from '@/uikit/data-display/list/mv-list-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { r, w } from '@/uikit/foundation/design-units';
import { MvTabPages } from '@/uikit/pager/mv-tab-pages';
import { usePagerController, usePagerIndex } from '@/uikit/pager/use-pager-controller';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { type FanAssistRankPeriod, fanAssistRankProvider, periods } from './fan-assist-rank';
import styles from './mine-fan-assist-rank-page.module.css';
import { MineFanAssistRankPodium } from './mine-fan-assist-rank-podium';

interface Asked {
  readonly period?: FanAssistRankPeriod;
  /** The signed-in user's own rank without one. */
  readonly anchorId?: string;
}

/**
 * Has to match the places that the podium draws. A smaller number would show somebody twice, a
 * larger one would leave somebody out.
 */
const ON_PODIUM = 3;

export function MineFanAssistRankPage({ params: { period = 'monthly', anchorId } }: PageProps<Asked>) {
  const userId = useWatch(currentUserIdProvider) ?? '';
  // The tabs follow the order of periods, so an index serves for both: weekly is 1 here, and index
  // 1 gives weekly back on the next line.
  const tabs = usePagerController(periods.indexOf(period));
  const shown = periods[usePagerIndex(tabs)];
  const names = {
    daily: pick('日榜', 'Daily'),
    weekly: pick('周榜', 'Weekly'),
    monthly: pick('月榜', 'Monthly'),
  };
  // "abc" becomes NaN and "0" is below 1, so both fall back to the user's own id. If nobody is
  // signed in that is an empty string, for which the rank returns an empty page without a request.
  const id = Number(anchorId) >= 1 ? (anchorId ?? '') : userId;
  return (
    <MvAppScaffold
      title={pick('粉丝助力榜', 'Fan Support Rank')}
      backgroundMode="fanAssistRank"
      body={
        <MvTabPages
          controller={tabs}
          headerClassName={styles.periods}
          type="custom"
          alignment="center"
          labelPadding="0 12px"
          labelColor="#ff0c71"
          unselectedLabelColor="#8a5a2b"
          indicatorColor="#fff"
          indicatorWidth={pick(w(52), w(72))}
          indicatorHeight="100%"
          indicatorRadius={999}
          height={32}
          tabs={periods.map((one) => ({
            label: names[one],
            page: <Period anchorId={id} period={one} isShown={one === shown} />,
          }))}
        />
      }
    />
  );
}

interface PeriodProps {
  readonly anchorId: string;
  readonly period: FanAssistRankPeriod;
  readonly isShown: boolean;
}

/** Asked for when somebody first looks, and anew behind what is there each time that they come back to it. */
function Period({ isShown, ...ask }: PeriodProps) {
  // Remembers that the tab has been looked at, so that its rank stays mounted after the user moves
  // to another tab.
  const [wasShown, setShown] = useState(isShown);
  // Setting state while rendering makes React render again at once, without waiting for an effect.
  // The check on wasShown stops it from looping.
  if (isShown && !wasShown) setShown(true);
  return wasShown ? <Rank {...ask} isShown={isShown} /> : null;
}

function Rank({ anchorId, period, isShown }: PeriodProps) {
  // The provider keys its controllers by anchor and period, so the watch and the handle below
  // reach the same list although this object is new on each render.
  const list = fanAssistRankProvider({ anchorId, period });
  const { status, items, hasMore } = useWatch(list);
  const rank = useHandle(list);
  // Runs when the tab becomes shown, not when a load ends, because the status is read from the
  // controller and is no dependency. Otherwise each finished load would start the next. A load
  // already under way is left alone.
  useEffect(() => {
    if (isShown && rank.state.status !== 'loading') void rank.load();
  }, [isShown, rank]);
  // With ranks 1 to 5, the list gets 4 and 5 while the podium picks 1 to 3 from the full rows. A
  // row without a rank counts as 0 and appears in neither.
  const others = items.filter(({ rankNo }) => (rankNo ?? 0) > ON_PODIUM);
  const empty = (
    <div className={styles.empty}>
      <MvSvg icon={AppSvgIcon.mineNull} size={w(160)} />
      {pick('新秀舞台，等你上榜闪耀！', 'New stage — shine on the board!')}
    </div>
  );
  return (
    <MvListView
      items={others}
      expectedHeight={64}
      hasMore={hasMore}
      loading={status === 'loading'}
      onLoadMore={() => rank.loadMore()}
      header={status !== 'loading' && <MineFanAssistRankPodium rows={items} />}
      emptyView={
        <div className={styles.panel}>
          {status === 'failed' ? (
            <MvStateView
              state="error"
              message={pick('助力榜加载失败，请稍后重试', 'Failed to load the rank. Please try again.')}
              onAction={() => void rank.load()}
            />
          ) : (
            empty
          )}
        </div>
      }
      itemBuilder={(item: FanClubRankItemDto) => <ListRow item={item} />}
    />
  );
}

function ListRow({ item }: { readonly item: FanClubRankItemDto }) {
  const screen = useScreen();
  const { userId, nickName, avatarUrl, sex, userLevel, rankNo } = item;
  // Without a usable id there is no profile to open, so the row gets no tap handler.
  const open = userId?.trim() ? () => void AppRouteFacade.pushUserProfile(screen, userId.trim()) : undefined;
  return (
    <MvTapSurface className={styles.row} onTap={open}>
      <b>{rankNo}</b>
      <MvAvatar url={avatarUrl ?? ''} size={r(42)} />
      <span className={styles.person}>
        <span className={styles.name}>
          <span>{nickName}</span>
          <MvGenderBadge gender={genderOfWord(sex)} />
        </span>
        {userLevel !== null && <MvUserLevelBadge level={userLevel} />}
      </span>
    </MvTapSurface>
  );
}
