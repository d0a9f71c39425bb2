/*
 * Draws the open surfaces as one flat list keyed by surface, so a picture that changes pages gets
 * new styles and isn't mounted again. `placeOf` picks slot and depth from the page stack; each
 * view enters its element in a shared map, which `tellHostPlaces` measures to inform the host.
 */
import { memo, type RefObject, useLayoutEffect, useRef, useSyncExternalStore } from 'react';
import { useContainer, useHandle, useWatch } from '@/core/state/react-binding';
import { goRouterProvider } from '@/router/go-router-provider';
import { type Place, placeOf } from './place-of';
import styles from './surface-layer.module.css';
import { type OpenSurface, surfacesProvider } from './surfaces';
import { type HostPlaces, tellHostPlaces } from './tell-host-places';

/** Draws all that plays, each between the page that shows it and whatever lies beneath that page. */
export function SurfaceLayer() {
  const container = useContainer();
  const stack = useHandle(goRouterProvider);
  const view = useSyncExternalStore(stack.subscribe, () => stack.view);
  const open = useWatch(surfacesProvider);
  const elements = useRef(new Map<string, HTMLElement>());
  // The effect below hangs on this boolean, so telling starts with the first surface, ends with
  // the last, and runs on when a second one opens.
  const isAny = open.length > 0;
  const places = useRef<HostPlaces>(null);
  useLayoutEffect(() => {
    if (!isAny) return;
    const telling = tellHostPlaces(container, elements.current);
    places.current = telling;
    return () => {
      places.current = null;
      telling.stop();
    };
  }, [container, isAny]);
  // Whatever draws this anew (a page that comes or goes, the small window under a finger) moves a picture.
  useLayoutEffect(() => places.current?.follow());
  return open.map((one) => (
    <SurfaceView key={one.surface.key} open={one} place={placeOf(one, view)} elements={elements} />
  ));
}

interface SurfaceViewProps {
  readonly open: OpenSurface;
  readonly place: Place;
  readonly elements: RefObject<Map<string, HTMLElement>>;
}

function SurfaceView({ open: { surface, window }, place, elements }: SurfaceViewProps) {
  // A page at depth 4 gives its picture 3, just beneath it. With a small window the slot is null,
  // and box and corner come from the window.
  const { slot, depth, isShown } = place;
  return (
    <div
      ref={(element) => {
        if (element) elements.current.set(surface.key, element);
        else elements.current.delete(surface.key);
      }}
      className={styles.surface}
      style={{
        zIndex: depth,
        visibility: isShown ? 'visible' : 'hidden',
        borderRadius: window?.corner ?? slot?.corner,
        positionAnchor: slot?.anchor,
        ...(window && { top: window.y, left: window.x, width: window.width, height: window.height }),
      }}
    >
      <Picture draw={surface.draw} />
    </div>
  );
}

/**
 * `draw` stays the same for a surface's life, so moving it doesn't draw the picture again.
 */
const Picture = memo(function Picture({ draw }: Pick<OpenSurface['surface'], 'draw'>) {
  return draw();
});
