import { useRef } from 'react';
import type { ScreenContext } from '@/router/screen-context';
import { useProgress } from '@/router/use-screen';
import { ModalLayer } from '@/uikit/core/overlay/modal-layer';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import { MvMotion, mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { LoadingHolder, type LoadingToken } from './loading-holder';
import styles from './mv-loading.module.css';
import { MvLoadingIndicator } from './mv-loading-indicator';

/** Who waits at each layer, by the screen that the layer itself is. */
const holders = new WeakMap<ScreenContext, LoadingHolder>();

/** Keeps the user from a screen while something runs that must not be interrupted. Back doesn't close it. */
export const MvLoading = {
  /** Stays until everybody who asked for it has hidden it again, or the page goes. */
  show(screen: ScreenContext): LoadingToken {
    return (holderOver(screen) ?? openLayer(screen)).show();
  },
};

/** Of a layer that keeps the user from this screen already, whoever opened it. */
function holderOver(covered: ScreenContext): LoadingHolder | undefined {
  const { entries, top } = covered.navigator.view;
  const own = entries.find(({ screen }) => screen === covered) ?? top;
  if (!own || !covered.isShown) return undefined;
  const page = own.owner ?? own;
  return entries
    .slice(entries.indexOf(own))
    .filter(({ owner, isLeaving }) => owner === page && !isLeaving)
    .map(({ screen }) => holders.get(screen))
    .find(Boolean);
}

function openLayer(covered: ScreenContext): LoadingHolder {
  const draw = () => <LoadingPanel />;
  const ms = MvMotion.resolveDuration(mvMotion.overlayEnter);
  void covered.open({ draw, enterMs: ms, exitMs: ms });
  // Whatever is opened above it later, this one is closed and no other.
  const screen = covered.navigator.view.entries.find((entry) => entry.draw === draw)?.screen;
  screen?.guardBack(() => false);
  const holder = new LoadingHolder((isLoading) => !isLoading && screen?.close());
  if (screen) holders.set(screen, holder);
  return holder;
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
