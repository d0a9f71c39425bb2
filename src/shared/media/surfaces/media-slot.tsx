import { type CSSProperties, useContext, useLayoutEffect, useState } from 'react';
import { useHandle } from '@/core/state/react-binding';
import { EntryContext } from '@/router/use-screen';
import { type Surface, surfacesProvider } from './surfaces';

let slots = 0;

export interface MediaSlotProps {
  /** Null while nothing plays. */
  readonly surface: Surface | null;
  /** Radius of the picture's corners in logical pixels. */
  readonly corner?: number;
  readonly className?: string | undefined;
  readonly style?: CSSProperties;
}

/**
 * Here a page shows a picture that plays. The picture lies beneath the page, so nothing of the page may be painted behind
 * this element, and what is drawn over it is over the picture.
 */
export function MediaSlot({ surface, corner = 0, className, style }: MediaSlotProps) {
  const entry = useContext(EntryContext);
  const surfaces = useHandle(surfacesProvider);
  const [anchor] = useState(() => `--media-slot-${++slots}`);
  useLayoutEffect(
    () => (surface && entry ? surfaces.addSlot(surface, { anchor, entry, corner }) : undefined),
    [surfaces, surface, anchor, entry, corner],
  );
  return <div className={className} style={{ ...style, anchorName: anchor }} />;
}
