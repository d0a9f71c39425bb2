/*
 * Puts the bar of types above the rooms of the chosen type. The chosen code goes from the tab
 * controller into the section as its category. A reselect of the live tab renews the types here,
 * while the section renews its rooms by a listener of its own.
 */
import { useHandle, useListen, useWatch } from '@/core/state/react-binding';
import { homeSubTabReselectRefreshProvider } from '@/shared/shell/reselect-refresh';
import { HOME_TABS } from '../home-tabs';
import styles from './home-live-page.module.css';
import { homeLiveTabControllerProvider } from './home-live-tab-controller';
import { HomeLiveTypeTagBar } from './home-live-type-tag-bar';
import { HotLiveSection } from './hot-live-section';

/** Everybody who is live, the hottest first, or those of one type. */
export function HomeLivePage() {
  const types = useHandle(homeLiveTabControllerProvider);
  const category = useWatch(homeLiveTabControllerProvider, ({ selectedCode }) => selectedCode);
  useListen(homeSubTabReselectRefreshProvider, ({ index }) => {
    if (index === HOME_TABS.live) void types.loadLiveTypes(true);
  });
  // Keyed by the code, the section is mounted afresh for another type, with a new scroller.
  return (
    <div className={styles.page}>
      <HomeLiveTypeTagBar />
      <div className={styles.rooms}>
        <HotLiveSection key={category} category={category} onRefresh={() => types.loadLiveTypes(true)} />
      </div>
    </div>
  );
}
