/*
 * Tells the page how much room is taken at the top, at the bottom and by the on-screen keyboard.
 * The first two are read from the switches each time, while the keyboard's height is kept here and
 * reported through `setKeyboard`.
 */
import { windowInsetsChannel } from '../../channels/window-insets';
import type { ScreenKeyboard } from '../screen-keyboard';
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
  const isKeyboardWanted = () => switches.get('window.keyboard', false);
  const showKeyboard = async () => {
    const { ScreenKeyboard } = await import('../screen-keyboard');
    // Asked again because the switch may have been turned off while the module was loading. Two
    // loads at once still make one keyboard.
    if (isKeyboardWanted()) keyboard ??= new ScreenKeyboard(setKeyboard);
  };
  const hideKeyboard = () => {
    keyboard?.remove();
    keyboard = null;
    setKeyboard(0);
  };
  for (const name of ['window.top-inset', 'window.bottom-inset']) switches.listen(name, 0, tellInsets);
  switches.listen('window.keyboard', false, (isWanted) => (isWanted ? void showKeyboard() : hideKeyboard()));
  // `listen` tells changes only, so a keyboard that is already wanted must be shown here.
  if (isKeyboardWanted()) void showKeyboard();
  return { read: insets };
});
