import type { ReactNode } from 'react';
import { MvTabBar, type MvTabBarProps } from '@/uikit/navigation/tab-bar/mv-tab-bar';
import styles from './mv-tab-pages.module.css';
import { Pager, type PagerProps } from './pager';
import { usePagerController } from './use-pager-controller';

export interface MvTabPage {
  readonly label: string;
  readonly page: ReactNode;
}

export interface MvTabPagesProps
  extends Omit<MvTabBarProps, 'tabs' | 'labels'>,
    Pick<PagerProps, 'ahead' | 'keepPages'> {
  readonly tabs: readonly MvTabPage[];
  /** Stands at the right of the tabs. */
  readonly trailing?: ReactNode;
  /** Of the row of tabs, for its paddings and its ground. */
  readonly headerClassName?: string | undefined;
}

/** Tabs above the pages that they turn. It fills what it stands in, and each page keeps its place. */
export function MvTabPages({
  tabs,
  controller: given,
  ahead,
  keepPages = true,
  trailing,
  headerClassName = '',
  ...bar
}: MvTabPagesProps) {
  const own = usePagerController();
  const controller = given ?? own;
  const labels = tabs.map(({ label }) => label);
  return (
    <div className={styles.tabPages}>
      <div className={`${styles.header} ${headerClassName}`}>
        <div className={styles.tabs}>
          <MvTabBar {...bar} controller={controller} tabs={labels} labels={labels} />
        </div>
        {trailing}
      </div>
      <div className={styles.pages}>
        <Pager
          controller={controller}
          count={tabs.length}
          ahead={ahead}
          keepPages={keepPages}
          page={(index) => tabs[index]?.page}
        />
      </div>
    </div>
  );
}
