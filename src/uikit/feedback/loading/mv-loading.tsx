import { useRef } from 'react';
import type { ScreenContext } from '@/router/screen-context';
import { useProgress } from '@/router/use-screen';
import { ModalLayer } from '@/uikit/core/overlay/modal-layer';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import { MvMotion, mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { LoadingHolder, type LoadingToken } from './loading-holder';
import styles from './mv-loading.module.css';
import { MvLoadingIndicator } from './mv-loading-indicator';

interface LoadingLayer {
  readonly screen: ScreenContext | undefined;
  readonly holder: LoadingHolder;
}

/** By the screen that is covered, also after they have closed. */
const layers = new WeakMap<ScreenContext, LoadingLayer>();

/** Keeps the user from a screen while something runs that must not be interrupted. Back doesn't close it. */
export const MvLoading = {
  /** Stays until everybody who asked for it has hidden it again, or the page goes. */
  show(screen: ScreenContext): LoadingToken {
    const open = layers.get(screen);
    return (open?.screen?.isShown ? open : openLayer(screen)).holder.show();
  },
};

function openLayer(covered: ScreenContext): LoadingLayer {
  const draw = () => <LoadingPanel />;
  const ms = MvMotion.resolveDuration(mvMotion.overlayEnter);
  void covered.open({ draw, enterMs: ms, exitMs: ms });
  // Whatever is opened above it later, this one is closed and no other.
  const screen = covered.navigator.view.entries.find((entry) => entry.draw === draw)?.screen;
  screen?.guardBack(() => false);
  const layer = { screen, holder: new LoadingHolder((isLoading) => !isLoading && screen?.close()) };
  layers.set(covered, layer);
  return layer;
}

function LoadingPanel() {
  const panel = useRef<HTMLDivElement>(null);
  useProgress((progress) => {
    if (panel.current) panel.current.style.opacity = String(progress);
  });
  return (
    <ModalLayer label={MvUikitTexts.loading} barrier="light" barrierDismissible={false}>
      <div ref={panel} className={styles.panel}>
        <MvLoadingIndicator size={36} />
      </div>
    </ModalLayer>
  );
}
