/*
 * Joins the category feeds, their pager, the common header and the pull gesture. Categories become
 * tabs, and the selection is remembered by key so that it outlives a new order. React draws the
 * pages, but the header's place and the pull's gap are written straight to the elements by
 * listeners, which reach the newest tabs through refs. Pull and reselect both end in a forced load
 * of the feed that is shown.
 */
import { type CSSProperties, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useContainer, useHandle, useListen, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { invalidateMallCartSummaryProvider } from '@/shared/ports/mall';
import { homeSubTabReselectRefreshProvider } from '@/shared/shell/reselect-refresh';
import { showRefreshErrorToast } from '@/uikit/data-display/list/refresh-list';
import { Pager } from '@/uikit/pager/pager';
import { usePagerController } from '@/uikit/pager/use-pager-controller';
import { MvPullToRefresh } from '@/uikit/pull-to-refresh/mv-pull-to-refresh';
import { MvPullToRefreshController, PULL_PX } from '@/uikit/pull-to-refresh/mv-pull-to-refresh-controller';
import { HOME_TABS } from '../home-tabs';
import { followFeeds } from './follow-feeds';
import { HomeMallCategoryProductList } from './home-mall-category-product-list';
import {
  buildHomeMallCategoryTabs,
  homeMallCategoryTabControllerProvider,
} from './home-mall-category-tab-controller';
import { HomeMallCategoryTabStrip } from './home-mall-category-tab-strip';
import styles from './home-mall-hot-sales-section.module.css';
import { homeMallProductFeedControllerProvider } from './home-mall-product-feed-controller';
import { HomeMallSearchCartHeader } from './home-mall-search-cart-header';
import { HomeMallShortcutsRow } from './home-mall-shortcuts-row';
import { scrollFeedFromHeader } from './scroll-feed-from-header';

/**
 * CSS wants the two leading dashes in a timeline's name. The scroller, the scope and the header
 * must all use the same one.
 */
const timelineAt = (index: number) => `--mall-feed-${index}`;

/**
 * The mall's tab: a feed for each category, each in a scroller of its own, under one header. Categories change by taps
 * alone; a finger that goes across turns the home page's tabs.
 */
export function HomeMallHotSalesSection() {
  const screen = useScreen();
  const container = useContainer();
  const categoryTabs = useHandle(homeMallCategoryTabControllerProvider);
  const { categories } = useWatch(homeMallCategoryTabControllerProvider);
  const tabs = buildHomeMallCategoryTabs(categories);
  // Renewed at each render, for listeners that were set up once and would otherwise keep the tabs
  // of that render.
  const newestTabs = useRef(tabs);
  newestTabs.current = tabs;

  const controller = usePagerController();
  const [pull] = useState(() => new MvPullToRefreshController());
  // The scrollers by tab key, entered and removed by the ref callbacks below. Nothing is drawn
  // from it, so a change needs no render.
  const [lists] = useState(() => new Map<string, HTMLElement>());
  // A key and not a place, since a place means another category once the list changes.
  const selectedKey = useRef('recommended');
  const area = useRef<HTMLDivElement>(null);
  const header = useRef<HTMLDivElement>(null);
  const shortcuts = useRef<HTMLDivElement>(null);
  const feeds = useRef<HTMLDivElement>(null);
  const follow = useRef(() => {});
  const holdFeed = useRef(() => {});

  // Changes when a category comes, goes or moves, but not when one is merely renamed.
  const keys = tabs.map(({ key }) => key).join('|');
  // biome-ignore lint/correctness/useExhaustiveDependencies: The selected category may stand elsewhere, or nowhere.
  useLayoutEffect(() => {
    // With `b` chosen at place 2, a list that now has it at 1 moves the pager to 1. If `b` is
    // gone, -1 leads to the recommended tab at 0. As a layout effect this is done before the
    // browser paints.
    const at = newestTabs.current.findIndex(({ key }) => key === selectedKey.current);
    if (at < 0) selectedKey.current = 'recommended';
    if (controller.index !== Math.max(0, at)) controller.jumpTo(Math.max(0, at));
  }, [controller, keys]);
  useEffect(
    () =>
      controller.listen(() => {
        // A place without a tab leaves the last key standing.
        selectedKey.current = newestTabs.current[controller.index]?.key ?? selectedKey.current;
      }),
    [controller],
  );

  useLayoutEffect(() => {
    const feedAt = (index: number) => lists.get(newestTabs.current[index]?.key ?? '');
    follow.current = followFeeds({
      controller,
      feedAt,
      timelineAt,
      header: header.current as HTMLElement,
      shortcuts: shortcuts.current as HTMLElement,
      feeds: feeds.current as HTMLElement,
    });
    // Places the header once before the first paint, without waiting for a scroll.
    follow.current();
    // Takes a function and not an element, because the feed that is shown changes with the
    // controller's index.
    const hand = scrollFeedFromHeader(header.current as HTMLElement, area.current as HTMLElement, () =>
      feedAt(controller.index),
    );
    holdFeed.current = hand.hold;
    const stops = [
      hand.end,
      controller.position.listen(() => follow.current()),
      pull.value.listen((value) => {
        // Half a pull opens half of `PULL_PX`, and 1.4 no more than the whole. At 0 the transform
        // is removed, since even a zero shift would make a containing block for fixed children.
        const gap = Math.min(1, value) * PULL_PX;
        (feeds.current as HTMLElement).style.transform = gap > 0 ? `translateY(${gap}px)` : '';
      }),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [controller, pull, lists]);

  // Looks at the controller when called, not at the last render. Without a tab at that place it
  // falls back on the recommended feed.
  const shownFeed = () => {
    const tab = newestTabs.current[controller.index];
    return container.handle(homeMallProductFeedControllerProvider(tab?.categoryId ?? null));
  };
  const renew = () => {
    // Hold, scroll, load: the new first page then meets a list that is already at its top.
    holdFeed.current();
    lists.get(selectedKey.current)?.scrollTo(0, 0);
    void shownFeed().load(true);
  };
  useListen(homeSubTabReselectRefreshProvider, ({ index }) => {
    if (index === HOME_TABS.mall) renew();
  });

  const refresh = async () => {
    await categoryTabs.loadCategories(true);
    // Looked up only after the categories are in, since they may have moved the selection.
    const feed = shownFeed();
    const hasAnswered = await feed.load(true);
    // Only for old products that stay in view; an empty feed has its own error view.
    if (!hasAnswered && feed.state.items.length > 0 && screen.isShown) showRefreshErrorToast(screen);
    await container.read(invalidateMallCartSummaryProvider)();
  };

  // Lifts the names to the common ancestor, without which the header couldn't see a timeline of
  // the feeds beside it. Two tabs give `--mall-feed-0,--mall-feed-1`.
  const scope = { timelineScope: tabs.map((_, index) => timelineAt(index)).join() } as CSSProperties;
  return (
    <div className={styles.section}>
      <HomeMallSearchCartHeader />
      <div ref={area} className={styles.area}>
        <MvPullToRefresh
          controller={pull}
          style="arc"
          onRefresh={refresh}
          indicatorTop="calc(var(--shortcuts) + var(--strip))"
          translateChild={false}
        >
          <div className={styles.stack} style={scope}>
            <div ref={feeds} className={styles.feeds}>
              <Pager
                controller={controller}
                count={tabs.length}
                keepPages
                swipeable={false}
                pageKey={(index) => tabs[index]?.key ?? String(index)}
                page={(index) => {
                  const tab = tabs[index];
                  return (
                    tab && (
                      <HomeMallCategoryProductList
                        categoryId={tab.categoryId}
                        timeline={timelineAt(index)}
                        onScroll={() => follow.current()}
                        list={(element) => {
                          // React calls the returned cleanup when the element goes, so the map
                          // holds mounted scrollers only.
                          if (element) lists.set(tab.key, element);
                          return () => void lists.delete(tab.key);
                        }}
                      />
                    )
                  );
                }}
              />
            </div>
            <div ref={header} className={styles.header}>
              <div ref={shortcuts} className={styles.shortcuts}>
                <HomeMallShortcutsRow />
              </div>
              <HomeMallCategoryTabStrip
                labels={tabs.map(({ label }) => label)}
                controller={controller}
                onReselect={renew}
              />
            </div>
          </div>
        </MvPullToRefresh>
      </div>
    </div>
  );
}
