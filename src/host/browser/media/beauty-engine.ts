import { nativePushers } from './live-cloud';
import { type PictureLook, plainLook } from './picture-look';

/** The engine's properties that change colours, and how far their strongest value goes. */
const colours: Readonly<Record<string, readonly [keyof Omit<PictureLook, 'filter'>, number]>> = {
  'beauty.lutFoundationAlpha': ['whiten', 1],
  'beauty.lutBlackAlpha1': ['tan', 1],
  'smooth.rosy': ['rosy', 1],
  'beauty.imageContrastAlpha': ['contrast', 1],
  'smooth.saturation': ['saturation', 1],
  'beauty.imageBrightness': ['brightness', 1],
  'beauty.imageWarmth': ['warmth', 1],
  'beauty.imageTint': ['tint', 1],
  'smooth.smooth': ['smooth', 0.95],
  'postEffect.denoise': ['smooth', 0.7],
  'smooth.sharpen': ['sharpen', 1],
  'beauty.lutClearAlpha': ['sharpen', 0.7],
};

/**
 * What the beauty engine has been told. Colours and filters are really drawn; what changes a face's shape would need to
 * find the face, and is written on the test picture instead.
 */
class BeautyEngine {
  isPrepared = false;
  private readonly effects = new Map<string, { readonly value: number; readonly filter: string }>();
  private isRunning = false;
  private isPaused = false;

  set(name: string, value: number, resourcePath: string | null): void {
    const filter = /([a-z]+)_lf\.png$/.exec(resourcePath ?? '')?.[1] ?? '';
    this.effects.set(name, { value, filter });
    this.show();
  }

  run(isRunning: boolean): void {
    this.isRunning = isRunning;
    if (!isRunning) this.effects.clear();
    this.show();
  }

  pause(isPaused: boolean): void {
    this.isPaused = isPaused;
    this.show();
  }

  /** Tells the pushers whose pictures pass through the engine. */
  show(): void {
    const look = this.isRunning && !this.isPaused ? this.look() : null;
    const shapes = [...this.effects]
      .filter(([name, { value }]) => !(name in colours) && name !== 'lut' && value !== 0)
      .map(([name, { value }]) => `${name.split('.').at(-1)} ${value}`);
    for (const pusher of nativePushers.values()) pusher.setLook(look, look ? shapes : []);
  }

  private look(): PictureLook {
    const look: Record<string, unknown> = { ...plainLook };
    for (const [name, { value, filter }] of this.effects) {
      const [colour, reach] = colours[name] ?? [];
      if (colour && reach) look[colour] = (look[colour] as number) + (value / 130) * reach;
      if (name === 'lut' && filter) look.filter = { name: filter, strength: value / 100 };
    }
    return look as unknown as PictureLook;
  }
}

export const beautyEngine = new BeautyEngine();
