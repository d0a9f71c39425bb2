import { channel, method } from '../channel';
import { nothing } from '../shapes';

export type HapticStrength = 'light' | 'medium';

/** One short knock of the phone against the finger. */
export const hapticsChannel = channel('morvane/haptics', {
  impact: method<{ strength: HapticStrength }, void>(nothing),
});
