/** The anchor's own room, from its page's opening on. */
import type { ScreenContext } from '@/router/screen-context';
import type { Visit } from '../../room/domain/visit';
import { beginVisit } from '../../room/visit/begin-visit';
import { holdVisit } from '../hold-visit';
import { roomPageProvider } from '../leave-room';
import { anchorCameraProvider } from './anchor-camera';
import { liveObsPrepublishControllerProvider } from './encoder';
import { livePreparationProvider } from './preparation';
import { liveStopProvider } from './stop-live';

/**
 * Returns at once while the preparation runs on. The visit stays held until `letGo` runs, called
 * either by the caller or by the first navigation that finds the screen no longer shown.
 */
export function showOwnRoom(screen: ScreenContext, userId: string): { visit: Visit; letGo: () => void } {
  const { container } = screen;
  const visit = beginVisit(container, 'anchor', userId);
  const release = holdVisit(container, visit);
  container.handle(roomPageProvider).isOn(screen);
  // Runs up to its first `await` before the next line, so its providers are fetched when the visit
  // is already begun and held.
  void prepare(screen);
  const stop = screen.navigator.subscribe(() => !screen.isShown && letGo());
  const letGo = () => {
    stop();
    release();
  };
  return { visit, letGo };
}

async function prepare(screen: ScreenContext): Promise<void> {
  const { container } = screen;
  const preparation = container.handle(livePreparationProvider);
  const stop = container.handle(liveStopProvider);
  const encoder = container.handle(liveObsPrepublishControllerProvider);
  const camera = container.handle(anchorCameraProvider);
  // A broadcast that is still to be ended comes first.
  if ((await stop.finish()) || !screen.isShown) return;
  // Neither is awaited, so a slow camera or encoder doesn't delay reading the room, its types and
  // its lock.
  void camera.open();
  void encoder.initialize();
  await preparation.load();
}
