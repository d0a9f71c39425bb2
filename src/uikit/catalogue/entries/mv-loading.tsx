/*
 * Shows the loading indicator in three looks and a full overlay on demand. Opener hands a screen
 * to load, which puts the overlay up, waits and takes it down again.
 */
import { sleep } from '@/core/async/sleep';
import type { ScreenContext } from '@/router/screen-context';
import { MvLoading } from '@/uikit/feedback/loading/mv-loading';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import type { CatalogueEntry } from '../catalogue-entry';
import { Opener } from '../opener';

export const entry: CatalogueEntry = {
  title: 'MvLoading',
  // 24 and 36 are integer keys, which JavaScript enumerates first and in ascending order, wherever
  // they are written.
  sections: () => [
    {
      title: 'MvLoadingIndicator',
      inRow: true,
      cases: {
        24: <MvLoadingIndicator />,
        36: <MvLoadingIndicator size={36} />,
        'in another colour': <MvLoadingIndicator size={20} color={mvColor.textDisabled} />,
      },
    },
    { title: 'overlay', cases: { 'for two seconds': <Opener open={load} /> } },
  ],
};

async function load(screen: ScreenContext) {
  // The handle is local to this call, so each opening hides the overlay it showed itself.
  const loading = MvLoading.show(screen);
  await sleep(2000);
  loading.hide();
}
