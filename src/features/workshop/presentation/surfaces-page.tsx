/*
 * Shows the trial picture in a slot and offers buttons that open something over it or move it to a
 * floating window. The page doesn't own the picture: it watches the provider that does, so several
 * pages can show the same surface in turn. The size from the route picks the style and the corner,
 * and the full screen is this same page pushed once more.
 */
import { useContainer, useHandle, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { MediaSlot } from '@/shared/media/surfaces/media-slot';
import { type SmallWindow, surfacesProvider } from '@/shared/media/surfaces/surfaces';
import { showDraggable } from '@/uikit/feedback/draggable-sheet/show-draggable';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { RowsRoute, SurfacesRoute } from '../routes';
import styles from './surfaces-page.module.css';
import { trialPictureProvider } from './trial-picture';

const MARGIN = 12;

/** One picture that plays on through a page, a full screen and the small window, whatever opens over it. */
export function SurfacesPage({ params: { size } }: PageProps<{ size: 'part' | 'full' }>) {
  const container = useContainer();
  const screen = useScreen();
  const surfaces = useHandle(surfacesProvider);
  const picture = useWatch(trialPictureProvider);

  const minimise = () => {
    // The provider holds null until it has opened the picture, and until then there is nothing to
    // float.
    if (!picture) return;
    // The listener does nothing but keep the provider in use once this page's own watch has ended.
    // The provider's disposal closes the picture, which the small window still needs.
    const stopHolding = container.listen(trialPictureProvider, () => {});
    const end = () => {
      surfaces.dock(picture);
      stopHolding();
    };
    surfaces.float(picture, {
      ...cornerPlace(),
      title: '小窗里的画面',
      closeLabel: '关闭小窗',
      onClose: end,
      onTap: () => {
        // The page is pushed before the hold is let go, so that it can take up the picture in its
        // turn.
        void screen.navigator.push(SurfacesRoute.at({ size }));
        end();
      },
    });
    // Comes last, when the hold is in place and the window has been asked for.
    screen.close();
  };

  const actions = {
    全屏: () => screen.push(SurfacesRoute.at({ size: 'full' })),
    推页: () => screen.push(RowsRoute.at({ depth: 1 })),
    抽屉: () => showDraggable(screen, <div className={styles.sheet}>画面在下面继续播放</div>),
    小窗: minimise,
    返回: () => screen.navigator.back(),
  };
  return (
    <div className={styles.page}>
      <MediaSlot surface={picture} className={styles[size]} corner={size === 'part' ? 16 : 0} />
      <div className={styles.controls}>
        {Object.entries(actions).map(([name, run]) => (
          <MvTapSurface key={name} className={styles.button} onTap={run}>
            {name}
          </MvTapSurface>
        ))}
      </div>
    </div>
  );
}

/**
 * Places the window at the lower right, 150 wide and 150 / 0.5625, about 267, high. On a screen of
 * 390 by 844, x is 390 - 150 - 12 = 228 and y is 844 - 267 - 24 = 553. The bottom margin is
 * doubled here and in the margins alike.
 */
function cornerPlace(): Pick<SmallWindow, 'x' | 'y' | 'width' | 'height' | 'corner' | 'margins'> {
  const { width: room, height: depth } = screenMetrics.value;
  const width = 150;
  const height = width / 0.5625;
  return {
    x: room - width - MARGIN,
    y: depth - height - 2 * MARGIN,
    width,
    height,
    corner: 12,
    margins: { top: MARGIN, right: MARGIN, bottom: 2 * MARGIN, left: MARGIN },
  };
}
