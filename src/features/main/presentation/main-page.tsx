/*
 * Draws the tab pages above the tab bar, inside a drawer host that pushes in from the right. The
 * router says which tab is current, and that decides whether the drawer has content: only the
 * profile tab takes the panel held by the sidebar provider. Taps on the bar pass the youth
 * redirect first, and then switch tabs or act on the tab already shown.
 */
import { useState } from 'react';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { Tab } from '@/router/page-route';
import { TabPages } from '@/router/stack-view';
import { useScreen } from '@/router/use-screen';
import { useTab } from '@/router/use-tab';
import { redirectToYouthEducationIfNeeded } from '@/shared/navigation/open-destination';
import { mainShellSidebarHostProvider } from '@/shared/shell/main-shell-sidebar-host';
import {
  homeBranchReselectRefreshProvider,
  squareBranchReselectRefreshProvider,
} from '@/shared/shell/reselect-refresh';
import { MvDrawerInteractiveController } from '@/uikit/feedback/drawer/mv-drawer-interactive-controller';
import { MvDrawerInteractiveHost } from '@/uikit/feedback/drawer/mv-drawer-interactive-host';
import { useScreenMetrics } from '@/uikit/foundation/screen-metrics';
import { MvScaffold } from '@/uikit/layout/scaffold/mv-scaffold';
import { MainTabBar } from './main-tab-bar';
import { openLive } from './open-live';

/**
 * Tabs count from 0, so this is the fourth.
 */
const PROFILE: Tab = 3;

/** The main shell: the page of the current tab above the bar that switches between them. */
export function MainPage() {
  const screen = useScreen();
  const tab = useTab();
  const host = useWatch(mainShellSidebarHostProvider);
  // The initialiser function makes one controller for the life of the component; it serves
  // whenever no panel brings its own.
  const [ownController] = useState(() => new MvDrawerInteractiveController());
  const panel = tab === PROFILE ? host : null;
  const controller = panel?.owner ?? ownController;
  const homeRefresh = useHandle(homeBranchReselectRefreshProvider);
  const squareRefresh = useHandle(squareBranchReselectRefreshProvider);
  // Four fifths of the screen: a width of 375 gives 300.
  const width = useScreenMetrics((metrics) => (metrics.width * 4) / 5);

  const select = (next: Tab) => {
    // True means that the user has been led elsewhere, so the tap must do nothing more.
    if (redirectToYouthEducationIfNeeded(screen)) return;
    // A tap on the current tab bumps a refresh signal for 0 and 1, and resets the tab's pages for
    // 2 and 3.
    if (next !== tab) screen.navigator.selectTab(next);
    else if (next === 0) homeRefresh.bump();
    else if (next === 1) squareRefresh.bump();
    else screen.navigator.resetTab(next);
  };
  return (
    <MvDrawerInteractiveHost
      controller={controller}
      placement="right"
      presentationMode="push"
      width={width}
      drawer={panel && <panel.Content close={() => void controller.close()} />}
      onOpened={() => panel?.refresh()}
      page={
        <MvScaffold
          body={<TabPages />}
          bottomNavigationBar={
            <MainTabBar
              current={tab}
              onSelect={select}
              onLive={() => {
                if (!redirectToYouthEducationIfNeeded(screen)) void openLive(screen);
              }}
            />
          }
        />
      }
    />
  );
}
