import { useSyncExternalStore } from 'react';
import type { AlbumView, AlbumVisit } from './album-visit';

/** What `select` takes of the visit; only its change draws the component again. */
export function useAlbumVisit<S>(visit: AlbumVisit, select: (view: AlbumView) => S): S {
  return useSyncExternalStore(visit.listen, () => select(visit.state));
}
