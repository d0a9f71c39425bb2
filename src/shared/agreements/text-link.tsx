/*
 * Renders words inside a sentence as a tappable span, in the accent colour unless the caller's
 * style gives another.
 */
import type { CSSProperties, ReactNode } from 'react';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { tapTarget } from '@/uikit/tap-surface/tap-target';

export interface TextLinkProps {
  readonly onTap: () => void;
  readonly style?: CSSProperties | undefined;
  readonly children: ReactNode;
}

/** Words within a sentence that lead somewhere. */
export function TextLink({ onTap, style, children }: TextLinkProps) {
  // The role comes after the props of tapTarget, so that it replaces one set there.
  return (
    <span
      {...{ ...tapTarget({ onTap }), role: 'link' }}
      style={{ color: mvAccent, cursor: 'pointer', ...style }}
    >
      {children}
    </span>
  );
}
