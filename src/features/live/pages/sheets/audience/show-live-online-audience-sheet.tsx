import { useEffect, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { openSheet } from '@/uikit/feedback/bottom-sheet/open-sheet';
import { MvTabBar } from '@/uikit/navigation/tab-bar/mv-tab-bar';
import { Pager } from '@/uikit/pager/pager';
import { usePagerController } from '@/uikit/pager/use-pager-controller';
import { onlineAudienceProvider } from '../../../room/state/online-audience';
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
  const pages = usePagerController();
  const [showsRules, showRules] = useState(false);
  useEffect(() => void container.handle(onlineAudienceProvider).load(), [container]);
  return (
    <>
      {showsRules && <RankRules onBack={() => showRules(false)} />}
      <div className={styles.lists} hidden={showsRules}>
        <MvTabBar
          controller={pages}
          labelMode="animated"
          labels={[pick('在线观众', 'Online'), pick('在线真爱团', 'Online Fan Club')]}
          indicatorWidth={20}
        />
        <Pager
          count={2}
          keepPages
          controller={pages}
          page={(at) => (at === 0 ? <OnlineViewers onAskRules={() => showRules(true)} /> : <ClubMembers />)}
        />
      </div>
    </>
  );
}
