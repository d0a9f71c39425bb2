/*
 * Draws the category names as a scrollable tab bar. It shares its pager controller with the feeds,
 * so changing category needs no callback; only a tap on the current tab is reported upwards.
 */
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { sp, w } from '@/uikit/foundation/design-units';
import { MvTabBar } from '@/uikit/navigation/tab-bar/mv-tab-bar';
import type { PagerController } from '@/uikit/pager/pager-controller';

interface HomeMallCategoryTabStripProps {
  readonly labels: readonly string[];
  readonly controller: PagerController;
  /** The category that is shown was tapped again. */
  readonly onReselect: () => void;
}

export function HomeMallCategoryTabStrip({ labels, controller, onReselect }: HomeMallCategoryTabStripProps) {
  // Keyed by the count: going from one label to six mounts a new bar, while new names in the same
  // number keep it.
  return (
    <MvTabBar
      key={labels.length}
      controller={controller}
      type="custom"
      tabs={labels}
      isScrollable
      height="var(--strip)"
      padding={`0 ${w(4)}`}
      labelPadding={`0 ${w(10)}`}
      indicatorIcon={AppSvgIcon.mallIndicator}
      indicatorWidth={w(20)}
      indicatorHeight={w(20)}
      labelStyle={{ fontSize: sp(14), fontWeight: 600, color: '#272727' }}
      unselectedLabelStyle={{ fontSize: sp(13), fontWeight: 400, color: '#757575' }}
      onTap={(_, isReselected) => {
        if (isReselected) onReselect();
      }}
    />
  );
}
