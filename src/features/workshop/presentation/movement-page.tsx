/*
 * Fills the screen with one of three gesture scenes, chosen by the route: tabs over long lists, a
 * looping vertical pager, or a drawer that pushes the page. The scenes share one list of ten
 * thousand rows, which also fills the draggable sheet and the drawer. Controllers connect the
 * moving parts: a pager scope joins the tab bar to the pages, and a drawer controller joins the
 * button to its host.
 */
import { type ReactNode, useState } from 'react';
import { sleep } from '@/core/async/sleep';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvDivider } from '@/uikit/data-display/divider/mv-divider';
import { MvListView } from '@/uikit/data-display/list/mv-list-view';
import { showDraggable } from '@/uikit/feedback/draggable-sheet/show-draggable';
import { MvDrawerInteractiveController } from '@/uikit/feedback/drawer/mv-drawer-interactive-controller';
import { MvDrawerInteractiveHost } from '@/uikit/feedback/drawer/mv-drawer-interactive-host';
import { mvScale } from '@/uikit/foundation/theme/mv-theme';
import { MvAppBar } from '@/uikit/navigation/app-bar/mv-app-bar';
import { MvTabBar } from '@/uikit/navigation/tab-bar/mv-tab-bar';
import { Pager } from '@/uikit/pager/pager';
import { PagerScope, usePagerController } from '@/uikit/pager/use-pager-controller';
import styles from './movement-page.module.css';

/**
 * Built once for the module, so the lists all receive the same array and a render does not
 * allocate it again. The values run from 1 to 10,000.
 */
const ROWS = Array.from({ length: 10_000 }, (_, at) => at + 1);
/**
 * Its length also sets the number of pages, so a label added here brings its page with it.
 */
const TABS = ['推荐', '关注', '附近', '短剧', '商城'];

/** What moves under a finger and needs a whole screen, all at once: for trying it and for measuring it. */
export function MovementPage({ params: { scene } }: PageProps<{ scene: string }>) {
  // Only 'rooms' and 'drawer' are matched; any other scene value shows the tabs.
  return (
    <div className={styles.page}>
      {scene === 'rooms' ? <Rooms /> : scene === 'drawer' ? <Drawer /> : <Tabs />}
    </div>
  );
}

/** Tabs over lists of ten thousand rows that can be pulled, and a sheet that is dragged. */
function Tabs() {
  const screen = useScreen();
  // Reaches the tab bar and the pager through the scope, which is why neither is given it as a
  // prop. Both must stay inside that scope to move together.
  const controller = usePagerController();
  const openSheet = () => void showDraggable(screen, <Rows />);
  return (
    <PagerScope value={controller}>
      <MvAppBar
        title="10,000"
        actions={<MvButton size="small" label="showDraggable" onPressed={openSheet} />}
      />
      <MvTabBar labels={TABS} labelMode="animated" isScrollable />
      <div className={styles.rest}>
        <Pager count={TABS.length} keepPages page={() => <Rows />} />
      </div>
    </PagerScope>
  );
}

/** One above the other, round and round. */
function Rooms() {
  // Four pages on the vertical axis, numbered from 1 for display, so index 0 reads 1. The
  // controller is created inline because nothing else in this scene needs it.
  return (
    <PagerScope value={usePagerController()}>
      <Pager
        count={4}
        axis="y"
        loop
        ahead={1}
        page={(index) => <h1 className={styles.room}>{index + 1}</h1>}
      />
    </PagerScope>
  );
}

function Drawer(): ReactNode {
  // Created once per mount and shared by the host and the open button. A new one on a later render
  // would leave the two holding a different object from the one already in use.
  const [controller] = useState(() => new MvDrawerInteractiveController());
  return (
    <MvDrawerInteractiveHost
      controller={controller}
      placement="right"
      presentationMode="push"
      width={mvScale.width(300)}
      drawer={<Rows />}
      page={
        <div className={styles.page}>
          <MvAppBar
            title="MvDrawer"
            actions={<MvButton size="small" label="open" onPressed={() => controller.open()} />}
          />
          <div className={styles.rest}>
            <Rows />
          </div>
        </div>
      }
    />
  );
}

/**
 * The data is complete from the start, so there is nothing more to load. Pulling down waits 1.5
 * seconds and changes no rows, which leaves the refresh movement visible for a fixed time.
 */
function Rows() {
  return (
    <MvListView
      items={ROWS}
      itemBuilder={Row}
      hasMore={false}
      loading={false}
      emptyView={null}
      separator={<MvDivider thickness={0.5} space={1} indent={72} />}
      onRefresh={() => sleep(1500)}
    />
  );
}

/**
 * Passed as a builder and called with the item itself, so it takes a number and not props. The
 * small text repeats 1 + number % 4 times: twice for row 1, four times for row 3 and once for row
 * 4. Neighbouring rows therefore differ in length, and the list has to cope with uneven content.
 */
function Row(number: number) {
  return (
    <div className={styles.row}>
      <span className={styles.picture}>{number}</span>
      <span>
        <strong>{`第 ${number} 行`}</strong>
        <small>{'轻触 拖动 下拉 '.repeat(1 + (number % 4))}</small>
      </span>
    </div>
  );
}
