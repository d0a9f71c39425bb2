/*
 * Draws the row of tab labels and lets the pager's position, not React state, decide how selected
 * each one looks. Each label listens to that position itself and writes its share into a CSS
 * variable.
 */
import { useLayoutEffect, useRef } from 'react';
import { h, r, w } from '@/uikit/foundation/design-units';
import { mvGradients } from '@/uikit/foundation/theme/mv-theme';
import { MvTabBar } from '@/uikit/navigation/tab-bar/mv-tab-bar';
import type { PagerController } from '@/uikit/pager/pager-controller';
import styles from './mine-profile-tabs.module.css';

export interface MineProfileTabsProps {
  /**
   * They also serve as React keys, so no two may be alike.
   */
  readonly labels: readonly string[];
  readonly controller: PagerController;
}

export function MineProfileTabs({ labels, controller }: MineProfileTabsProps) {
  return (
    <MvTabBar
      controller={controller}
      type="bar"
      tabAlignment="center"
      height="auto"
      labelPadding={0}
      indicatorWidth={w(14)}
      indicatorHeight={h(2)}
      indicatorRadius={r(999)}
      indicatorGradient={mvGradients.brandVertical}
      tabs={labels.map((label, index) => (
        <Label key={label} label={label} index={index} controller={controller} />
      ))}
    />
  );
}

/** Half-way through a swipe both labels are drawn half-way between their looks. */
function Label({ label, index, controller }: { label: string; index: number; controller: PagerController }) {
  const box = useRef<HTMLSpanElement>(null);
  useLayoutEffect(() => {
    const follow = (position: number) => {
      // At position 1.25 label 1 gets 0.75 and label 2 gets 0.25; label 0 would get -0.25 and is
      // held at 0.
      const part = Math.max(0, 1 - Math.abs(position - index));
      box.current?.style.setProperty('--selected', String(part));
    };
    // Sets the look before the first paint, without waiting for a swipe.
    follow(controller.position.value);
    return controller.position.listen(follow);
  }, [controller, index]);
  return (
    <span ref={box} className={styles.label}>
      {label}
    </span>
  );
}
