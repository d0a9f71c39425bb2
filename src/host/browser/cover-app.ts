import { appLifecycleChannel } from '../channels/app-lifecycle';
import type { StandInDevice } from './stand-in';

/**
 * Puts another application's screen before this one, which is paused and hears no key meanwhile. Returns the way back,
 * to where the keyboard was.
 */
export function coverApp({ tell }: Pick<StandInDevice, 'tell'>, screen: HTMLElement): () => void {
  const app = document.getElementById('app');
  const focused = document.activeElement;
  screen.tabIndex = -1;
  screen.onkeydown = (event) => event.stopPropagation();
  document.body.append(screen);
  app?.toggleAttribute('inert', true);
  screen.focus();
  tell(appLifecycleChannel, 'changed', 'paused');
  return () => {
    screen.remove();
    app?.toggleAttribute('inert', false);
    if (focused instanceof HTMLElement) focused.focus({ preventScroll: true });
    tell(appLifecycleChannel, 'changed', 'resumed');
  };
}
