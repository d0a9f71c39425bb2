/*
 * Shows the tab bar in its indicator types and row layouts, each above a small pager that it can
 * drive. Every case goes through `Tabs`, which makes one pager controller and offers it to the bar
 * and the pager through `PagerScope`. The number of pages follows the number of tabs, so the two
 * stay in step whatever labels a case passes.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvTabBar, type MvTabBarProps } from '@/uikit/navigation/tab-bar/mv-tab-bar';
import { Pager } from '@/uikit/pager/pager';
import { PagerScope, usePagerController } from '@/uikit/pager/use-pager-controller';
import type { CatalogueEntry } from '../catalogue-entry';

export const entry: CatalogueEntry = {
  title: 'MvTabBar',
  sections: () => {
    // The space parts the names, so no single name may contain one. The `% 3` below counts on
    // exactly three names in each language.
    const labels = pick('推荐 关注 附近', 'Recommend Follow Nearby').split(' ');
    // Twelve tabs from three names: the number keeps them distinct, as `at` 3 takes name 0 again
    // and gives 'Recommend 4'.
    const many = Array.from({ length: 12 }, (_, at) => `${labels[at % 3]} ${at + 1}`);
    return [
      {
        title: 'type',
        cases: {
          'defaultType, animated': <Tabs labels={labels} labelMode="animated" isScrollable />,
          defaultType: <Tabs tabs={labels} />,
          'defaultType, a colour': <Tabs tabs={labels} indicatorColor="red" />,
          bar: <Tabs tabs={labels} type="bar" />,
          'bar, 14 × 2, a colour': (
            <Tabs
              tabs={labels}
              type="bar"
              indicatorColor="var(--mv-accent)"
              indicatorWidth={14}
              indicatorHeight={2}
              indicatorPadding={{ bottom: 6 }}
              labelColor="#272727"
              unselectedLabelColor="#757575"
              selectedFontWeight={600}
            />
          ),
          custom: <Tabs tabs={labels} type="custom" />,
          'custom, a picture': (
            <Tabs
              tabs={labels}
              type="custom"
              indicatorIcon={MvSvgIcon.homeIndicator}
              indicatorWidth={20}
              indicatorHeight={8}
            />
          ),
          'custom, a gradient over the label': (
            <Tabs
              tabs={labels}
              type="custom"
              indicatorGradient="var(--mv-gradient-brand-soft)"
              indicatorRadius="99px"
              labelPadding="0 6px"
            />
          ),
        },
      },
      {
        title: 'row',
        cases: {
          scrollable: <Tabs tabs={many} type="bar" isScrollable />,
          'scrollable, spaceBetween': (
            <Tabs tabs={labels} type="bar" isScrollable mainAxisAlignment="spaceBetween" />
          ),
          'centred tabs': <Tabs tabs={labels} type="bar" tabAlignment="center" height={30} />,
          'a bar at the end': <Tabs tabs={labels} type="bar" alignment="end" />,
        },
      },
    ];
  },
};

/** A tab bar over pages, as it stands everywhere. */
function Tabs(props: MvTabBarProps): ReactNode {
  // One controller for each `Tabs`, so moving through one case leaves the others where they are.
  // Neither the bar nor the pager gets it as a prop here, so both must stay inside the scope.
  const controller = usePagerController();
  // A case passes its names as `tabs` or as `labels`. `tabs` wins if both are there, and with
  // neither the pager has 0 pages.
  const { length } = props.tabs ?? props.labels ?? [];
  return (
    <PagerScope value={controller}>
      <MvTabBar {...props} />
      <div style={{ height: 40, background: 'var(--mv-color-fill)' }}>
        <Pager count={length} ahead={1} page={(index) => <div style={{ padding: 10 }}>{index + 1}</div>} />
      </div>
    </PagerScope>
  );
}
