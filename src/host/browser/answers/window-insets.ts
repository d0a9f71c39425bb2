import { windowInsetsChannel } from '../../channels/window-insets';
import { answering } from '../stand-in';

/** A browser window has no insets of its own; the switches try out a phone's. */
export const standIn = answering(windowInsetsChannel, ({ switches, tell }) => {
  const insets = () => ({
    top: switches.get('window.top-inset', 0),
    bottom: switches.get('window.bottom-inset', 0),
    keyboard: switches.get('window.keyboard-inset', 0),
  });
  for (const name of ['window.top-inset', 'window.bottom-inset', 'window.keyboard-inset']) {
    switches.listen(name, 0, () => tell(windowInsetsChannel, 'changed', insets()));
  }
  return { read: insets };
});
