import { channel, method } from '../channel';
import { nothing } from '../shapes';

/** The colour of the clock, the signs and the home indicator that the system draws over the page. */
export type SystemBarStyle = 'lightContent' | 'darkContent';

/** `setStyle` holds until it is called again. */
export const systemBarsChannel = channel('morvane/system_bars', {
  setStyle: method<{ style: SystemBarStyle }, void>(nothing),
});
