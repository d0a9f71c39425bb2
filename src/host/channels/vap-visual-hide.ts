import { channel, method } from '../channel';
import { nothing } from '../shapes';

/** `setHideVisual` hides the film of a player (see `vap-player.ts`) or shows it again. Its sound goes on. */
export const vapVisualHideChannel = channel('morvane.vap/visual_hide', {
  setHideVisual: method<readonly [viewId: number, hide: boolean], void>(nothing),
});
