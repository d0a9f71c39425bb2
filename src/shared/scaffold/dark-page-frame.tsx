import type { ReactNode } from 'react';
import { useSystemBarStyle } from '@/uikit/foundation/system-bars';
import { PageWait } from './page-wait';

/** Around a dark page: black from the first frame on, so that no white one slides in before it, and white signs above. */
export function DarkPageFrame({ children }: { readonly children: ReactNode }) {
  useSystemBarStyle('lightContent');
  return (
    children ?? (
      <div style={{ position: 'absolute', inset: 0, background: '#000' }} aria-busy="true">
        <PageWait />
      </div>
    )
  );
}
