import { type Cancel, clock } from '@/core/async/clock';
import { Log } from '@/core/log/log';
import type { Container } from '@/core/state/container';
import { hasSameContent } from '@/core/state/same-content';
import { mediaSurfacesChannel, type PicturePlace, type PictureWindow } from '@/host/channels/media-surfaces';
import { hostBridgeProvider } from '@/host/host-bridge';
import { type OpenSurface, type SmallWindow, surfacesProvider } from './surfaces';

/**
 * Tells the host where its pictures lie, in each frame in which one has moved, and does what it tells of the small window.
 * A page can move in many ways (a finger, a scroll, the keyboard), so the elements themselves are asked.
 */
export function tellHostPlaces(container: Container, elements: ReadonlyMap<string, HTMLElement>): () => void {
  const bridge = container.handle(hostBridgeProvider);
  const surfaces = container.handle(surfacesProvider);
  const told = new Map<number, PicturePlace>();
  let cancelFrame: Cancel = () => {};

  const look = () => {
    cancelFrame = clock.frame(look);
    const pictures = container
      .read(surfacesProvider)
      .flatMap((open) => placesOf(open, elements.get(open.surface.key)))
      .filter((place) => !hasSameContent(told.get(place.viewId), place));
    if (pictures.length === 0) return;
    for (const place of pictures) told.set(place.viewId, place);
    bridge
      .invoke(mediaSurfacesChannel, 'place', { pictures })
      .catch((error) => Log.w('[Surfaces] the host took no places', error));
  };
  look();

  const openOf = (viewId: number) =>
    container
      .read(surfacesProvider)
      .find(({ surface }) => viewsIn(elements.get(surface.key)).some((view) => idOf(view) === viewId));
  const stops = [
    bridge.listen(mediaSurfacesChannel, 'windowTapped', ({ viewId }) => openOf(viewId)?.window?.onTap()),
    bridge.listen(mediaSurfacesChannel, 'windowClosed', ({ viewId }) => openOf(viewId)?.window?.onClose()),
    bridge.listen(mediaSurfacesChannel, 'windowMoved', ({ viewId, x, y }) => {
      const open = openOf(viewId);
      const frame = frameOf(elements.get(open?.surface.key ?? ''));
      if (open && frame) surfaces.moveWindow(open.surface, x - frame.x, y - frame.y);
    }),
  ];
  return () => {
    cancelFrame();
    for (const stop of stops) stop();
  };
}

const viewsIn = (element: HTMLElement | undefined) => [
  ...(element?.querySelectorAll<HTMLElement>('[data-native-view]') ?? []),
];
const idOf = (view: HTMLElement) => Number(view.dataset.nativeView);
const frameOf = (element: HTMLElement | undefined) => element?.offsetParent?.getBoundingClientRect();

function placesOf({ window }: OpenSurface, element: HTMLElement | undefined): PicturePlace[] {
  if (!element) return [];
  const { zIndex, visibility, borderRadius } = element.style;
  return viewsIn(element).map((view) => {
    const { x, y, width, height } = view.getBoundingClientRect();
    return {
      viewId: idOf(view),
      x,
      y,
      width,
      height,
      corner: Number.parseFloat(borderRadius) || 0,
      depth: Number(zIndex),
      isShown: visibility !== 'hidden',
      window: window && toldWindow(window, frameOf(element)),
    };
  });
}

function toldWindow({ title, closeLabel, margins }: SmallWindow, frame: DOMRect | undefined): PictureWindow {
  const { x, y, width, height } = frame ?? new DOMRect();
  const area = {
    x: x + margins.left,
    y: y + margins.top,
    width: width - margins.left - margins.right,
    height: height - margins.top - margins.bottom,
  };
  return { title, closeLabel, area };
}
