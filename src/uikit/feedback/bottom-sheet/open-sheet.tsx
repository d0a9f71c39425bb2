import type { ScreenContext } from '@/router/screen-context';
import { MvMotion, mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { SheetLayer, type SheetLayerProps } from './sheet-layer';

/**
 * Slides whatever draws a surface of its own up over the screen's page. Ends with what it was closed with. For a sheet
 * with the usual surface and header there is `MvBottomSheet.show`.
 */
export function openSheet<R>(screen: ScreenContext, layer: SheetLayerProps): Promise<R | undefined> {
  return screen.open<R>({
    enterMs: MvMotion.resolveDuration(mvMotion.overlayEnter),
    exitMs: MvMotion.resolveDuration(mvMotion.overlayExit),
    draw: () => <SheetLayer {...layer} />,
  });
}
