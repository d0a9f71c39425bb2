/*
 * Hands the beauty settings on to the browser's `beautyEngine`, whose state is shared with whoever
 * draws the picture; the calls without a counterpart there do nothing.
 */
import { tencentEffectChannel } from '../../channels/tencent-effect';
import { beautyEngine } from '../media/beauty-engine';
import { answering } from '../stand-in';

const STRONG_PHONE = 4;

export const standIn = answering(tencentEffectChannel, ({ switches }) => ({
  setResourcePath() {},
  initXmagic() {
    beautyEngine.isPrepared = true;
    return true;
  },
  async getDeviceLevel() {
    await switches.settled;
    // With no level set, or one that isn't a number, the phone counts as level 4.
    return switches.get('beauty.device-level', STRONG_PHONE);
  },
  /** There is one way to draw, and it looks for no faces. */
  setEffectMode() {},
  enableEnhancedMode() {},
  setFeatureEnabled() {},
  setProcessingPaused: ({ isPaused }) => beautyEngine.pause(isPaused),
  resume: () => beautyEngine.run(true),
  pause: () => beautyEngine.run(false),
  setEffect: ({ name, value, resourcePath }) => beautyEngine.set(name, value, resourcePath),
}));
