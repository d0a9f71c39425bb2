import type { OverEveryPage as Part } from '@/shared/scaffold/over-every-page';
import { MvOverlayHost } from '@/uikit/core/overlay/mv-overlay-host';
import { ClosedScreen } from './closed-screen';

const files = import.meta.glob<Part>(
  [
    '../../{shared,features}/*/over-every-page.{ts,tsx}',
    '../../features/*/*/over-every-page.{ts,tsx}',
    // Only says what such a file is.
    '!../../shared/scaffold/over-every-page.ts',
  ],
  { eager: true, import: 'overEveryPage' },
);

const parts = [
  ...Object.values(files),
  { View: MvOverlayHost, order: 20 },
  { View: ClosedScreen, order: 30 },
].sort((a, b) => a.order - b.order);

/** What lies over the page stack, from the lowest to the highest. */
export function OverEveryPage() {
  return parts.map(({ View, order }) => <View key={order} />);
}
