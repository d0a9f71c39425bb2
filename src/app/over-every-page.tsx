import { GlobalLoadingOverlay } from '@/shared/loading/global-loading-overlay';
import { MvOverlayHost } from '@/uikit/core/overlay/mv-overlay-host';
import { ClosedScreen } from './closed-screen';

/** What lies over the page stack, from the lowest to the highest. */
export function OverEveryPage() {
  return (
    <>
      <GlobalLoadingOverlay />
      <MvOverlayHost />
      <ClosedScreen />
    </>
  );
}
