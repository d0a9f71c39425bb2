import type { ReactNode } from 'react';
import { r, sp, w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';

export interface MvAppScaffoldActionProps {
  readonly children: ReactNode;
  readonly onTap: () => void;
  /** For an action that shows only an icon. */
  readonly 'aria-label'?: string;
}

/** Something to tap at the end of a page's bar. */
export function MvAppScaffoldAction({ children, ...action }: MvAppScaffoldActionProps) {
  return (
    <MvTapSurface
      {...action}
      borderRadius={r(8)}
      style={{ display: 'grid', placeItems: 'center', height: 56, padding: `0 ${w(12)}`, fontSize: sp(14) }}
    >
      {children}
    </MvTapSurface>
  );
}
