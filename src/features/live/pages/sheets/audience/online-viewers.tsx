/*
 * Shows the online viewers in the order in which the audience state holds them; nothing is sorted
 * here. The hint above the list only asks its parent to show the rules, through onAskRules. The
 * list reads from the state, and a pull goes to the same provider with force, so new people arrive
 * through the state and not through the promise.
 */
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { onlineAudienceProvider } from '../../../room/state/online-audience';
import { useInVisit } from '../../../room/visit/use-visit';
import styles from './audience-list.module.css';
import { AudienceRow } from './audience-row';
import { PeopleList } from './people-list';

/** All who are here, those first who have given most. */
export function OnlineViewers({ onAskRules }: { readonly onAskRules: () => void }) {
  const container = useContainer();
  // The selector returns the whole state, because users, loading and failure are all needed for
  // the list.
  const { users, isLoading, hasFailed } = useInVisit(onlineAudienceProvider, (now) => now);
  return (
    <div className={styles.page}>
      <MvTapSurface className={styles.hint} onTap={onAskRules}>
        {pick(
          '以本场直播当前在线用户的贡献值排名',
          'Ranked by contribution from users currently online in this live',
        )}
        <MvSvg icon={AppSvgIcon.hintHelp} size={w(14)} color="currentColor" />
      </MvTapSurface>
      <PeopleList
        isLoading={isLoading}
        hasFailed={hasFailed}
        empty={pick('暂无观众', 'No viewers yet')}
        onRefresh={() => container.handle(onlineAudienceProvider).load({ force: true })}
      >
        {users.map((user) => (
          <AudienceRow key={user.userId} person={user} />
        ))}
      </PeopleList>
    </div>
  );
}
