import { type Cancel, clock } from '@/core/async/clock';
import { Log } from '@/core/log/log';
import type { Container } from '@/core/state/container';
import { hasSameContent } from '@/core/state/same-content';
import { mediaSurfacesChannel, type PicturePlace, type PictureWindow } from '@/host/channels/media-surfaces';
import { hostBridgeProvider } from '@/host/host-bridge';
import { goRouterProvider } from '@/router/go-router-provider';
import { type OpenSurface, type SmallWindow, surfacesProvider } from './surfaces';
import { whenMoved } from './when-moved';

export interface HostPlaces {
  /** Something may have moved: from the next frame on the host is told, for as long as anything does. */
  follow(): void;
  stop(): void;
}

/**
 * Tells the host where its pictures lie, in each frame in which one has moved, and does what it tells of the small window.
 * A page can move in many ways (a finger, a scroll, the keyboard), so the elements themselves are asked. That costs a layout
 * whenever something else has just been written, so nobody asks while they rest.
 */
export function tellHostPlaces(container: Container, elements: ReadonlyMap<string, HTMLElement>): HostPlaces {
  const bridge = container.handle(hostBridgeProvider);
  const surfaces = container.handle(surfacesProvider);
  const stack = container.handle(goRouterProvider);
  const told = new Map<number, PicturePlace>();
  let cancelFrame: Cancel | null = null;
  let stopWaiting: Cancel = () => {};
  // A view comes some time after its surface.
  const viewsComing = new MutationObserver(() => follow());

  const follow = () => {
    cancelFrame ??= clock.frame(look);
  };
  const look = () => {
    cancelFrame = null;
    stopWaiting();
    const pictures = container
      .read(surfacesProvider)
      .flatMap((open) => placesOf(open, elements.get(open.surface.key)))
      .filter((place) => !hasSameContent(told.get(place.viewId), place));
    // A finger may hold a page, and with it the picture, for a moment.
    const isPageMoving = stack.view.entries.some(({ progress }) => progress.value < 1);
    if (pictures.length > 0) place(pictures);
    else if (!isPageMoving) return wait();
    follow();
  };
  const place = (pictures: readonly PicturePlace[]) => {
    for (const place of pictures) told.set(place.viewId, place);
    bridge
      .invoke(mediaSurfacesChannel, 'place', { pictures })
      .catch((error) => Log.w('[Surfaces] the host took no places', error));
  };
  const wait = () => {
    const all = [...elements.values()];
    const stops = all.flatMap(viewsIn).map((view) => whenMoved(view, follow));
    stopWaiting = () => {
      for (const stop of stops) stop();
    };
    for (const element of all)
      viewsComing.observe(element, { subtree: true, attributeFilter: ['data-native-view'] });
  };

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
  return {
    follow,
    stop() {
      cancelFrame?.();
      stopWaiting();
      viewsComing.disconnect();
      for (const stop of stops) stop();
    },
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
