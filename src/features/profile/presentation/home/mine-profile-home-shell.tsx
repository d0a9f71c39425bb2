/**
 * Anybody's profile: who they are, over a picture, and below it tabs with what they show. One scroller for all of it, so
 * that the browser scrolls it under any finger, wherever it sets off. Whatever follows the scrolling does so in the
 * style sheet.
 */
import { type CSSProperties, type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { useWatch } from '@/core/state/react-binding';
import type { CurrentUserProfile } from '@/shared/account/current-user-profile';
import { lookAtScrolling } from '@/uikit/gestures/look-at-scrolling';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { Pager } from '@/uikit/pager/pager';
import { usePagerController } from '@/uikit/pager/use-pager-controller';
import type { MvPullToRefreshController } from '@/uikit/pull-to-refresh/mv-pull-to-refresh-controller';
import { cssColour, mineProfileChromeColorProvider } from './mine-profile-chrome-color';
import { MineProfileHeaderBackground } from './mine-profile-header-background';
import styles from './mine-profile-home-shell.module.css';
import { MineProfileTabs } from './mine-profile-tabs';
import { MiniAvatar } from './mini-avatar';
import { rememberPlaces } from './remember-places';
import { settleHeader } from './settle-header';

export interface ProfileTab {
  readonly label: string;
  readonly page: ReactNode;
  /** The end of what is shown comes near. */
  readonly onNearEnd?: () => void;
}

export interface MineProfileHomeShellProps {
  readonly profile: CurrentUserProfile | null;
  readonly tabs: readonly ProfileTab[];
  /** Stands over the picture, one under the other. */
  readonly header: ReactNode;
  /** Stays at the top bar's ends. */
  readonly leading?: ReactNode;
  readonly trailing?: ReactNode;
  /** Where the page can be pulled: everything but the picture goes down with it, and the picture grows. */
  readonly pull?: MvPullToRefreshController;
}

/** Closer to the end than so many screens, the next posts are asked for: a fling would run into it otherwise. */
const AHEAD = 3;

export function MineProfileHomeShell({
  profile,
  tabs,
  header,
  leading,
  trailing,
  pull,
}: MineProfileHomeShellProps) {
  const controller = usePagerController();
  const [pages] = useState(() => new Map<number, HTMLElement>());
  const root = useRef<HTMLDivElement>(null);
  const scroller = useRef<HTMLDivElement>(null);
  const head = useRef<HTMLDivElement>(null);
  const bar = useRef<HTMLDivElement>(null);
  const box = useRef<HTMLDivElement>(null);
  const picture = useRef<HTMLDivElement>(null);
  const moved = useRef<HTMLDivElement>(null);
  const avatarEnd = useRef<HTMLDivElement>(null);
  const joined = useRef((_: HTMLElement) => {});
  const found = useWatch(mineProfileChromeColorProvider(profile?.backgroundPic ?? ''), ({ data }) => data);
  /** The last picture's, until the next one has been looked at. */
  const colour = useRef(found);
  colour.current = found ?? colour.current;

  /** So far the header can be scrolled away: until the tabs reach the top bar. */
  const extent = () => {
    const [all, rest] = [head.current as HTMLElement, bar.current as HTMLElement];
    return Math.max(0, all.offsetHeight - rest.offsetHeight);
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: `extent` only measures.
  useLayoutEffect(() => {
    const around = root.current as HTMLElement;
    const list = scroller.current as HTMLElement;
    const places = rememberPlaces({
      controller,
      scroller: list,
      box: box.current as HTMLElement,
      pages,
      extent,
    });
    joined.current = places.joined;
    const measure = () => around.style.setProperty('--header', `${head.current?.offsetHeight ?? 0}px`);
    const sized = new ResizeObserver(measure);
    sized.observe(head.current as HTMLElement);
    measure();
    const stopSettling = settleHeader({
      around,
      scroller: list,
      extent,
      isPulled: () => pull !== undefined && pull.state !== 'idle',
    });
    return () => {
      places.end();
      sized.disconnect();
      stopSettling();
    };
  }, [controller, pages, pull]);

  useLayoutEffect(
    () =>
      pull?.value.listen(() => {
        const way = Math.max(0, pull.pullOffset);
        const { style } = moved.current as HTMLElement;
        style.transform = way > 0 ? `translateY(${way}px)` : '';
        const image = picture.current as HTMLElement;
        const { offsetHeight: height } = image;
        image.style.transform = way > 0 ? `translateY(${-way}px) scale(${(height + 2 * way) / height})` : '';
      }),
    [pull],
  );

  const look = lookAtScrolling((list) => {
    if (list.scrollTop < extent() - 1) return;
    const left = list.scrollHeight - list.clientHeight - list.scrollTop;
    if (left < AHEAD * list.clientHeight) tabs[controller.index]?.onNearEnd?.();
  });
  const chrome = { '--profile-chrome': colour.current && cssColour(colour.current) } as CSSProperties;
  return (
    <div ref={root} className={styles.home} style={chrome}>
      <div ref={picture} className={styles.picture}>
        <MineProfileHeaderBackground url={profile?.backgroundPic ?? ''} />
      </div>
      <div ref={moved} className={styles.moved}>
        <MvScrollView ref={scroller} className={styles.scroller} onScroll={look}>
          <div ref={head} className={styles.header}>
            <div ref={avatarEnd} className={styles.avatarEnd} />
            {header}
          </div>
          <div className={styles.tabs}>
            <div className={styles.corners} />
            <div className={styles.sheet}>
              <MineProfileTabs labels={tabs.map(({ label }) => label)} controller={controller} />
            </div>
          </div>
          <div ref={box} className={styles.box}>
            <Pager
              controller={controller}
              count={tabs.length}
              keepPages
              page={(index) => (
                <div
                  className={styles.page}
                  ref={(element) => {
                    // Each drawing takes the element away and gives it back.
                    if (!element || pages.get(index) === element) return;
                    pages.set(index, element);
                    joined.current(element);
                  }}
                >
                  {tabs[index]?.page}
                </div>
              )}
            />
          </div>
        </MvScrollView>
        <div ref={bar} className={styles.bar} />
        <MiniAvatar profile={profile} end={avatarEnd} bar={bar} />
      </div>
      {leading && <div className={styles.leading}>{leading}</div>}
      {trailing && <div className={styles.trailing}>{trailing}</div>}
    </div>
  );
}
