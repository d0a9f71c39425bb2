import { type ReactNode, useEffect, useRef, useState } from 'react';
import { useHandle } from '@/core/state/react-binding';
import { type Surface, surfacesProvider } from './surfaces';

/** A picture of the page's own: it goes with the page. Null until it lies beneath. */
export function useSurface(draw: () => ReactNode): Surface | null {
  const surfaces = useHandle(surfacesProvider);
  const first = useRef(draw);
  const [surface, setSurface] = useState<Surface | null>(null);
  useEffect(() => {
    const open = surfaces.open(first.current);
    setSurface(open);
    return () => surfaces.close(open);
  }, [surfaces]);
  return surface;
}
