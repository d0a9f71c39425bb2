/*
 * Shows the anchor's short ladder as a table of level, picture and needed experience. The shared
 * loading view watches the provider and hands over the list once it is there; the domain helpers
 * then sort it and word each row.
 */
import { pick } from '@/core/l10n/pick';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { LoadedView } from '@/uikit/feedback/state-view/loaded-view';
import { h, w } from '@/uikit/foundation/design-units';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { anchorLevelShortListProvider } from '../data/level-info';
import { byLevel, experienceText, levelsFailed, levelText } from '../domain/level-words';
import styles from './anchor-level-experience.module.css';

/** What an anchor needs for the levels that matter. */
export function AnchorLevelExperience() {
  // The picture falls back from the icon to the badge and then to an empty address. Plain "or" is
  // used since a blank icon trims to an empty string, which must fall through just like null.
  // Levels serve as row keys, so each should occur once.
  return (
    <section className={styles.panel}>
      <h2>{pick('等级越高，首页曝光机会越大', 'Higher level, more homepage exposure')}</h2>
      <p>{pick('等级经验对照表', 'Level vs experience')}</p>
      <LoadedView provider={anchorLevelShortListProvider} failedMessage={levelsFailed()}>
        {(list) => (
          <MvScrollView className={styles.list}>
            <div className={styles.table}>
              {byLevel(list).map(({ level, levelIcon, levelBadge, needGrowth }) => (
                <div key={level} className={styles.row}>
                  <span>{levelText(level)}</span>
                  <MvNetImage
                    url={levelIcon?.trim() || levelBadge?.trim() || ''}
                    width={w(50)}
                    height={h(20)}
                    fit="contain"
                  />
                  <span>{experienceText(needGrowth)}</span>
                </div>
              ))}
            </div>
          </MvScrollView>
        )}
      </LoadedView>
    </section>
  );
}
