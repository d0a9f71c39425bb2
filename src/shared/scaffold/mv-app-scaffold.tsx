/**
 * The frame of nearly every page: its colour, the soft spots of light above it, a flat bar with a way back, and the
 * body in the room that is left.
 */
import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { keepFieldInSight } from '@/uikit/form/input/keep-field-in-sight';
import { r, w } from '@/uikit/foundation/design-units';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import { type SystemBarStyle, useSystemBarStyle } from '@/uikit/foundation/system-bars';
import { mvColor, mvStateLayers } from '@/uikit/foundation/theme/mv-theme';
import { MvScaffold } from '@/uikit/layout/scaffold/mv-scaffold';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvAppBar } from '@/uikit/navigation/app-bar/mv-app-bar';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { popRouteSafely } from '../navigation/pop-route-safely';
import styles from './mv-app-scaffold.module.css';
import { MvAppScaffoldBackground, type MvAppScaffoldBackgroundMode } from './mv-app-scaffold-background';

export interface MvAppScaffoldProps {
  readonly title?: string;
  /** Stands in the title's place. */
  readonly titleView?: ReactNode;
  /** Fills the room between the bars, and scrolls by itself. */
  readonly body?: ReactNode;
  /** In place of a body: rows in a list with the usual margins. */
  readonly children?: ReactNode;
  /** The children are a form that is being sent. */
  readonly isLocked?: boolean;
  readonly backgroundColor?: string;
  readonly backgroundMode?: MvAppScaffoldBackgroundMode;
  /** Whether the three colours of `threeColorsVariant1` lie on a ground of their own. */
  readonly layerBaseFill?: boolean;
  /** There is one wherever there is a way back, unless told otherwise. */
  readonly showBackButton?: boolean;
  /** In place of leaving the page. */
  readonly onBack?: () => void;
  readonly showAppBar?: boolean;
  readonly backButtonOpacity?: number;
  readonly titleOpacity?: number;
  /** As a rule `MvAppScaffoldAction`s. */
  readonly actions?: ReactNode;
  /** In pixels, as are the next and the last offset. */
  readonly appBarHeight?: number;
  readonly appBarOffsetY?: number;
  readonly appBarBackgroundColor?: string;
  readonly titleCentered?: boolean;
  readonly appBarTitleSpacing?: number;
  /** Moves a body. For children it is the margin above them, or moves them when it is negative. */
  readonly bodyOffsetY?: number;
  readonly bottomBar?: ReactNode;
  /** Whether the page makes room for the keyboard; it does unless told otherwise. */
  readonly resizeForKeyboard?: boolean;
  /** How the system draws its own bars over this page; by the theme unless given. */
  readonly systemBarStyle?: SystemBarStyle;
}

export function MvAppScaffold({
  title,
  titleView,
  body,
  children,
  isLocked = false,
  backgroundColor = '#fafafc',
  backgroundMode = 'pureGray',
  layerBaseFill = true,
  showBackButton = true,
  onBack,
  showAppBar = true,
  backButtonOpacity = 1,
  titleOpacity = 1,
  actions,
  appBarHeight,
  appBarOffsetY = 0,
  appBarBackgroundColor = mvStateLayers.transparent,
  titleCentered = true,
  appBarTitleSpacing,
  bodyOffsetY,
  bottomBar,
  resizeForKeyboard = true,
  systemBarStyle,
}: MvAppScaffoldProps) {
  const screen = useScreen();
  // The arrow stays while the page leaves.
  const [canPop] = useState(() => screen.canPop);
  useSystemBarStyle(systemBarStyle);
  const frame = useKeyboardRoom(resizeForKeyboard);
  const appBar = showAppBar && (
    <div style={{ translate: appBarOffsetY ? `0 ${appBarOffsetY}px` : undefined }}>
      <MvAppBar
        titleView={
          titleView ??
          (title && (
            <h1
              className={`${styles.title} ${styles.fading}`}
              style={{ opacity: between0And1(titleOpacity) }}
            >
              {title}
            </h1>
          ))
        }
        leading={showBackButton && canPop && <BackButton opacity={backButtonOpacity} onBack={onBack} />}
        leadingWidth={`calc(${w(44)} + ${w(4)})`}
        automaticallyImplyLeading={false}
        actions={actions}
        height={appBarHeight}
        backgroundColor={appBarBackgroundColor}
        centerTitle={titleCentered}
        titleSpacing={appBarTitleSpacing}
        systemOverlayStyle={systemBarStyle}
      />
    </div>
  );
  return (
    <div className={styles.page} style={{ background: backgroundColor }}>
      <MvAppScaffoldBackground mode={backgroundMode} layerBaseFill={layerBaseFill} />
      <div ref={frame} className={styles.frame}>
        <MvScaffold
          backgroundColor={mvStateLayers.transparent}
          appBar={appBar}
          body={
            body === undefined ? (
              <List offsetY={bodyOffsetY} isBelowBar={showAppBar} isLocked={isLocked}>
                {children}
              </List>
            ) : bodyOffsetY ? (
              <div style={{ display: 'grid', translate: `0 ${bodyOffsetY}px` }}>{body}</div>
            ) : (
              body
            )
          }
          bottomNavigationBar={bottomBar}
        />
      </div>
    </div>
  );
}

function BackButton({ opacity, onBack }: { opacity: number; onBack: (() => void) | undefined }) {
  const screen = useScreen();
  const leave = onBack ?? (() => popRouteSafely(screen));
  return (
    <MvTapSurface
      className={`${styles.back} ${styles.fading}`}
      style={{ opacity: between0And1(opacity) }}
      aria-label={pick('返回', 'Back')}
      // A page on its way out can still be hit, and would take the one beneath along.
      onTap={() => screen.isShown && leave()}
    >
      <MvSvg icon={MvSvgIcon.back} size={r(16)} color={mvColor.textPrimary} />
    </MvTapSurface>
  );
}

interface ListProps {
  readonly offsetY: number | undefined;
  readonly isBelowBar: boolean;
  readonly isLocked: boolean;
  readonly children: ReactNode;
}

function List({ offsetY, isBelowBar, isLocked, children }: ListProps) {
  const isRaised = offsetY !== undefined && offsetY < 0;
  return (
    <MvScrollView
      className={`${styles.list} ${isBelowBar ? '' : styles.belowStatusBar}`}
      inert={isLocked}
      style={isRaised ? { translate: `0 ${offsetY}px` } : { paddingTop: offsetY }}
    >
      {children}
    </MvScrollView>
  );
}

/** Lifts what stands at the foot of the page over the keyboard, without drawing the page again. */
function useKeyboardRoom(isWanted: boolean) {
  const frame = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const place = () => {
      const inset = isWanted ? screenMetrics.value.keyboardInset : 0;
      if (!frame.current) return;
      frame.current.style.paddingBottom = inset > 0 ? `${inset}px` : '';
      if (inset > 0) keepFieldInSight(frame.current);
    };
    place();
    return screenMetrics.listen(place);
  }, [isWanted]);
  return frame;
}

function between0And1(opacity: number): number {
  return Math.max(0, Math.min(1, opacity));
}
