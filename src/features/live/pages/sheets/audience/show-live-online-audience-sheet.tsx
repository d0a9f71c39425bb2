/*
 * Opens the sheet with two tabs, the online viewers and the online club members, and can put the
 * ranking rules in their place. The sheet's content starts the loading of the audience itself,
 * while the club tab sees to its own members. Both tabs read shared state, so nothing is passed
 * down to them but the way to the rules.
 */
import { useEffect, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { openSheet } from '@/uikit/feedback/bottom-sheet/open-sheet';
import { MvTabPages } from '@/uikit/pager/mv-tab-pages';
import { onlineAudienceProvider } from '../../../room/state/online-audience';
import { roomMetricsProvider } from '../../../room/state/room-metrics';
import { useInVisit } from '../../../room/visit/use-visit';
import { OnlineSheetFrame } from '../online-sheet-frame';
import { ClubMembers } from './club-members';
import { OnlineViewers } from './online-viewers';
import { RankRules } from './rank-rules';
import styles from './show-live-online-audience-sheet.module.css';

/** Who is in the room now, and who of them is in its host's fan club. */
export async function showLiveOnlineAudienceSheet(screen: ScreenContext): Promise<void> {
  await openSheet(screen, {
    label: pick('在线观众', 'Online'),
    children: (
      <div className={styles.sheet}>
        <OnlineSheetFrame>
          <OnlineAudience />
        </OnlineSheetFrame>
      </div>
    ),
  });
}

function OnlineAudience() {
  const container = useContainer();
  // Switches between lists and rules. The lists are only hidden meanwhile, not unmounted, so their
  // components keep their state until the user comes back.
  const [showsRules, showRules] = useState(false);
  // Reduced to a yes or no on purpose: a count going from 5 to 6 does not run the effect below
  // again, while one going from 0 to 1 does.
  const isEmpty = useInVisit(roomMetricsProvider, ({ onlineCount }) => onlineCount === 0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: Who waits in an empty room sees the first one come.
  useEffect(() => void container.handle(onlineAudienceProvider).load(), [container, isEmpty]);
  return (
    <>
      {showsRules && <RankRules onBack={() => showRules(false)} />}
      <div className={styles.lists} hidden={showsRules}>
        <MvTabPages
          labelMode="animated"
          tabs={[
            {
              label: pick('在线观众', 'Online'),
              page: <OnlineViewers onAskRules={() => showRules(true)} />,
            },
            { label: pick('在线真爱团', 'Online Fan Club'), page: <ClubMembers /> },
          ]}
          indicatorWidth={20}
        />
      </div>
    </>
  );
}
