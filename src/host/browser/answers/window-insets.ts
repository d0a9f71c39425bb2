import { windowInsetsChannel } from '../../channels/window-insets';
import { ScreenKeyboard } from '../screen-keyboard';
import { answering } from '../stand-in';

/** A browser window has no insets of its own; the switches try out a phone's. */
export const standIn = answering(windowInsetsChannel, ({ switches, tell }) => {
  let keyboard: ScreenKeyboard | null = null;
  let keyboardInset = 0;
  const insets = () => ({
    top: switches.get('window.top-inset', 0),
    bottom: switches.get('window.bottom-inset', 0),
    keyboard: keyboardInset,
  });
  const tellInsets = () => tell(windowInsetsChannel, 'changed', insets());
  const setKeyboard = (height: number) => {
    keyboardInset = height;
    tellInsets();
  };
  const showKeyboard = (isWanted: boolean) => {
    keyboard?.remove();
    keyboard = isWanted ? new ScreenKeyboard(setKeyboard) : null;
    if (!isWanted) setKeyboard(0);
  };
  for (const name of ['window.top-inset', 'window.bottom-inset']) switches.listen(name, 0, tellInsets);
  switches.listen('window.keyboard', false, showKeyboard);
  if (switches.get('window.keyboard', false)) showKeyboard(true);
  return { read: insets };
});
