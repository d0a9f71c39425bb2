/*
 * Crossfades two stacked layers, buttons over the gallery and a white bar with search and tabs, as
 * a list scrolls. A passive scroll listener reads the list's offset, `lookOfToolbar` turns it into
 * a colour and two opacities, and these are written straight to the elements through refs, so
 * scrolling by itself renders nothing here. The owner supplies the refs of the list and of the
 * toolbar's root, and hears through `onWhite` which side of the change the bar is on. Both layers
 * hold the same back, favourite and share buttons, and the less visible one is made inert.
 */
import { type ReactNode, type RefObject, useLayoutEffect, useRef } from 'react';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { popRouteSafely } from '@/shared/navigation/pop-route-safely';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg, type MvSvgIconSource } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { sp } from '@/uikit/foundation/design-units';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { lookOfToolbar } from './look-of-toolbar';
import styles from './mall-product-detail-header-toolbar.module.css';

/** What can be seen less than this takes no taps. */
const SEEN = 0.08;

export interface MallProductDetailHeaderToolbarProps {
  /**
   * Filled by this component with its root element, on which the ink colour is set; the icons
   * without a colour of their own take it over through currentColor.
   */
  readonly bar: RefObject<HTMLDivElement | null>;
  /** What it follows. */
  readonly scroller: RefObject<HTMLElement | null>;
  /** Whether the bar is white by now, so that the system's own signs have to be dark. */
  readonly onWhite: (isWhite: boolean) => void;
  readonly isFavourite: boolean;
  readonly onFavourite: () => void;
  readonly onShare: () => void;
  readonly tabs: ReactNode;
}

/**
 * Lies on the gallery as a few buttons and becomes a bar with a search and tabs on the way down. Drawn once: whatever
 * follows the scrolling is written to its elements.
 */
export function MallProductDetailHeaderToolbar({
  bar,
  scroller,
  onWhite,
  tabs,
  ...buttons
}: MallProductDetailHeaderToolbarProps) {
  const screen = useScreen();
  const overGallery = useRef<HTMLDivElement>(null);
  const asBar = useRef<HTMLDivElement>(null);
  // Lets the listener call the latest callback without having it among the effect's dependencies;
  // otherwise a new function on each render would take the listener off and put it on again.
  const newest = useRef(onWhite);
  newest.current = onWhite;

  useLayoutEffect(() => {
    // The ref must be filled by now. React attaches refs and runs layout effects in one pass,
    // children first and siblings in order, so on a shared first mount the list has to stand
    // before the toolbar, not around or after it.
    const list = scroller.current as HTMLElement;
    // Differs from the 0 of an unscrolled list, so the first call isn't skipped.
    let last = -1;
    const show = (layer: HTMLElement, part: number) => {
      layer.style.opacity = String(part);
      // Opacity alone would leave an unseen layer open to taps and focus, and it could cover the
      // buttons of the other.
      layer.inert = part < SEEN;
    };
    const follow = () => {
      const width = list.clientWidth;
      // Past one gallery width the look no longer changes, so the offset is capped and further
      // scrolling ends at the comparison below.
      const offset = Math.min(list.scrollTop, width);
      if (offset === last) return;
      last = offset;
      // With a width of 390, the buttons on the picture are gone at 156 pixels and the bar comes
      // in from 234 to 351. In between neither is seen, and neither takes taps.
      const look = lookOfToolbar(offset, width);
      (bar.current as HTMLElement).style.color = look.ink;
      show(overGallery.current as HTMLElement, look.overGallery);
      show(asBar.current as HTMLElement, look.asBar);
      // Reported for each new offset, even if the answer is the same as before. With a width of
      // 390 it turns true at about 167 pixels, half of 390 - 56.
      newest.current(look.collapsed >= 0.5);
    };
    // Sets the look before the first paint, for wherever the list already stands.
    follow();
    list.addEventListener('scroll', follow, { passive: true });
    return () => list.removeEventListener('scroll', follow);
  }, [bar, scroller]);

  return (
    <div ref={bar} className={styles.toolbar}>
      <div ref={asBar} className={`${styles.layer} ${styles.asBar}`}>
        <div className={styles.row}>
          <Back />
          <MvTapSurface
            className={styles.search}
            role="button"
            onTap={() => AppRouteFacade.pushHomeMallSearch(screen)}
          >
            <MvSvg icon={MvSvgIcon.search} size={sp(14)} color="#9e9e9e" />
            <span>{pick('搜索商品', 'Search products')}</span>
          </MvTapSurface>
          <Buttons {...buttons} />
        </div>
        {tabs}
      </div>
      <div ref={overGallery} className={`${styles.layer} ${styles.overGallery}`}>
        <div className={styles.row}>
          <Back />
          <i />
          <Buttons {...buttons} />
        </div>
      </div>
    </div>
  );
}

/** The way back, for a page that has no product to show yet. */
export function ToolbarWithoutProduct() {
  return (
    <div className={styles.toolbar}>
      <div className={`${styles.layer} ${styles.overGallery}`}>
        <div className={styles.row}>
          <Back />
        </div>
      </div>
    </div>
  );
}

function Back() {
  const screen = useScreen();
  return (
    <Round
      icon={MvSvgIcon.back}
      label={pick('返回', 'Back')}
      // A page on its way out can still be hit, and would take the one beneath along.
      onTap={() => screen.isShown && popRouteSafely(screen)}
    />
  );
}

type ButtonsProps = Pick<MallProductDetailHeaderToolbarProps, 'isFavourite' | 'onFavourite' | 'onShare'>;

function Buttons({ isFavourite, onFavourite, onShare }: ButtonsProps) {
  return (
    <>
      <Round
        icon={isFavourite ? AppSvgIcon.dramaFavoriteStar : MvSvgIcon.addToFavorites}
        color={isFavourite ? mvAccent : undefined}
        label={pick('收藏', 'Save')}
        isOn={isFavourite}
        onTap={onFavourite}
      />
      <Round icon={MvSvgIcon.forward} label={pick('分享', 'Share')} onTap={onShare} />
    </>
  );
}

interface RoundProps {
  readonly icon: MvSvgIconSource;
  readonly color?: string | undefined;
  readonly label: string;
  /**
   * Given for a toggle only. Back and share leave it undefined, since false would present them as
   * toggles that are off.
   */
  readonly isOn?: boolean;
  readonly onTap: () => void;
}

function Round({ icon, color = 'currentColor', label, isOn, onTap }: RoundProps) {
  return (
    <MvTapSurface className={styles.round} role="button" aria-label={label} aria-pressed={isOn} onTap={onTap}>
      <MvSvg icon={icon} size={sp(16)} color={color} />
    </MvTapSurface>
  );
}
