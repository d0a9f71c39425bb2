import {
  type CSSProperties,
  type KeyboardEvent,
  type ReactNode,
  useId,
  useLayoutEffect,
  useRef,
} from 'react';
import { w } from '@/uikit/foundation/design-units';
import { mvColor, mvText } from '@/uikit/foundation/theme/mv-theme';
import { themeTokens } from '@/uikit/foundation/theme/theme-tokens';
import type { PagerController } from '@/uikit/pager/pager-controller';
import { useNearestPagerController, usePagerIndex } from '@/uikit/pager/use-pager-controller';
import { tapTarget } from '@/uikit/tap-surface/tap-target';
import styles from './mv-tab-bar.module.css';
import { slideIndicator } from './slide-indicator';
import { type MvTabBarType, type TabIndicatorOptions, tabIndicatorLook } from './tab-indicator-look';

/** `standard` shows `tabs` as they are; `animated` makes labels of its own that grow when they are selected. */
export type MvTabBarLabelMode = 'standard' | 'animated';

type Edges = Partial<Record<'top' | 'right' | 'bottom' | 'left', number>>;

export interface MvTabBarProps extends TabIndicatorOptions {
  readonly tabs?: readonly ReactNode[];
  readonly labels?: readonly string[];
  readonly labelMode?: MvTabBarLabelMode;
  readonly type?: MvTabBarType;
  readonly controller?: PagerController | undefined;
  readonly indicatorPadding?: Edges;
  /** `spaceBetween` shares the width out evenly, whatever else is said. */
  readonly mainAxisAlignment?: 'spaceBetween';
  readonly isScrollable?: boolean;
  readonly tabAlignment?: 'start' | 'center' | 'fill';
  /** Makes the bar only as wide as its tabs, and places it there. */
  readonly alignment?: 'start' | 'center' | 'end';
  readonly padding?: CSSProperties['padding'];
  readonly labelPadding?: CSSProperties['padding'];
  readonly labelColor?: string;
  readonly unselectedLabelColor?: string;
  readonly labelStyle?: CSSProperties;
  readonly unselectedLabelStyle?: CSSProperties;
  readonly selectedFontWeight?: CSSProperties['fontWeight'];
  readonly height?: number | string;
  /** The controller goes to the tab by itself. `isReselected`: it was shown already, and at rest. */
  readonly onTap?: (index: number, isReselected: boolean) => void;
}

const animatedSelected: CSSProperties = { fontSize: w(mvText.h4.fontSize), fontWeight: 600 };
const animatedUnselected: CSSProperties = { fontSize: w(mvText.h5.fontSize), fontWeight: 400 };

/**
 * A row of tabs over a pager's controller. A swipe on the pages carries the indicator along; a tap on a tab, or an arrow
 * key, turns the pages.
 */
export function MvTabBar({
  tabs = [],
  labels = [],
  labelMode = 'standard',
  type = 'defaultType',
  controller: given,
  indicatorPadding = {},
  mainAxisAlignment,
  isScrollable = false,
  alignment,
  tabAlignment = isScrollable || alignment ? 'start' : 'fill',
  padding,
  labelPadding = '0 16px',
  labelColor,
  unselectedLabelColor,
  labelStyle,
  unselectedLabelStyle,
  selectedFontWeight,
  height,
  onTap,
  ...indicatorOptions
}: MvTabBarProps) {
  const controller = useNearestPagerController(given);
  const selected = usePagerIndex(controller);
  const row = useRef<HTMLDivElement>(null);
  const indicator = useRef<HTMLDivElement>(null);
  const isAnimated = labelMode === 'animated';
  const shown = isAnimated ? labels : tabs;
  const look = tabIndicatorLook(type, indicatorOptions);

  useLayoutEffect(
    () =>
      slideIndicator(controller, {
        row: row.current as HTMLElement,
        indicator: indicator.current as HTMLElement,
        count: shown.length,
        width: look.width,
      }),
    [controller, shown.length, look.width],
  );

  const select = (index: number) => {
    const isReselected = index === controller.index && !controller.isIndexChanging;
    void controller.animateTo(index);
    onTap?.(index, isReselected);
  };
  const press = (event: KeyboardEvent<HTMLElement>) => {
    const step = { ArrowRight: 1, ArrowLeft: -1 }[event.key] ?? 0;
    const tab = event.currentTarget.children[selected + step];
    if (!step || selected + step >= shown.length || !(tab instanceof HTMLElement)) return;
    tab.focus();
    select(selected + step);
  };
  const styleOf = (isSelected: boolean): CSSProperties => {
    const own = isSelected ? labelStyle : unselectedLabelStyle;
    const color = isSelected
      ? (labelColor ?? own?.color ?? mvColor.textPrimary)
      : (unselectedLabelColor ?? own?.color ?? mvColor.textSecondary);
    if (isAnimated) return { ...(isSelected ? animatedSelected : animatedUnselected), color };
    const weight = isSelected ? selectedFontWeight : undefined;
    // Only the custom type puts it above the weight of the style.
    const fontWeight = type === 'custom' ? (weight ?? own?.fontWeight) : (own?.fontWeight ?? weight);
    return { ...own, fontWeight, color };
  };

  const isShared = mainAxisAlignment === 'spaceBetween';
  const scrolls = isScrollable && !isShared;
  const { top = 0, right = 0, bottom = 0, left = 0 } = indicatorPadding;
  // An indicator of its own size moves by its padding; one that covers the label shrinks by it.
  const place = look.width ? { bottom: bottom - top, marginLeft: (left - right) / 2 } : {};
  const inset = look.width ? 0 : `${top}px ${right}px ${bottom}px ${left}px`;
  const bar = [
    styles.bar,
    styles[isShared ? 'fill' : tabAlignment],
    scrolls && styles.scrolls,
    alignment && styles.aligned,
  ];
  return (
    <div className={styles.aligning} style={{ justifyContent: alignment }}>
      <div
        className={bar.filter(Boolean).join(' ')}
        style={{ height: height ?? (isAnimated ? undefined : 46), padding }}
      >
        <div
          ref={row}
          role="tablist"
          className={`${styles.row} ${isAnimated ? styles.animated : ''}`}
          onKeyDown={press}
        >
          {shown.map((tab, index) => (
            <div
              // biome-ignore lint/suspicious/noArrayIndexKey: a tab is its place in the row.
              key={index}
              {...tapTarget({ onTap: () => select(index) })}
              role="tab"
              aria-selected={index === selected}
              tabIndex={index === selected ? 0 : -1}
              className={styles.tab}
              style={{ padding: labelPadding }}
            >
              <span
                className={`${styles.label} ${typeof tab === 'string' ? styles.text : ''}`}
                style={styleOf(index === selected)}
              >
                {tab}
              </span>
            </div>
          ))}
          <div ref={indicator} className={styles.indicator} style={{ height: look.height, ...place }}>
            {look.isSwoosh ? (
              <Swoosh height={look.height} />
            ) : (
              <div className={styles.box} style={{ ...look.style, inset }} />
            )}
          </div>
        </div>
      </div>
    </div>
  );
}

/** One stroke of a pen, drawn in a box of 42 × 8 and stretched with the indicator. */
function Swoosh({ height }: { height: string }) {
  const gradient = useId();
  const [top, bottom] = themeTokens.gradients.brandVertical.colors();
  return (
    <svg className={styles.swoosh} viewBox="0 0 42 8" preserveAspectRatio="none" aria-hidden="true">
      <linearGradient id={gradient} gradientUnits="userSpaceOnUse" x1="0" y1="0" x2="0" y2="8">
        <stop stopColor={top} />
        <stop offset="1" stopColor={bottom} />
      </linearGradient>
      <path
        style={{ strokeWidth: `max(1px, ${height} / 4)` }}
        stroke={`url(#${gradient})`}
        vectorEffect="non-scaling-stroke"
        d="M2 4.10081C2.5 4.10081 20.7347.641715 24 2.60081 25.3964 3.43862 17.5549 6.39334 16.125 6.13904 16.0597 6.12744 16.0437 6.05246 16.0889 6.00403 17.1556 4.86131 20.0663 2.53117 39.5 3.6008"
      />
    </svg>
  );
}
