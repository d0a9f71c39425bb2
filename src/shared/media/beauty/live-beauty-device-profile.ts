import type { LiveBeautyEffectId } from '../live/live-beauty-effect-id';

/** How strong the phone is in the eyes of the beauty engine. */
export interface LiveBeautyDeviceProfile {
  /** The engine's own number; null when it said nothing of use. */
  readonly rawLevel: number | null;
  readonly deviceClass: 'low' | 'high';
}

export const lowProfile: LiveBeautyDeviceProfile = { rawLevel: null, deviceClass: 'low' };

export function profileOfLevel(level: number | null): LiveBeautyDeviceProfile {
  if (level === null || level <= 0 || level >= 6) return lowProfile;
  return { rawLevel: level, deviceClass: level >= 4 ? 'high' : 'low' };
}

/** Too much for a weak phone. */
const heavyEffects: readonly LiveBeautyEffectId[] = ['beautyBlack', 'denoise'];

export const supportsEffect = ({ deviceClass }: LiveBeautyDeviceProfile, id: LiveBeautyEffectId): boolean =>
  deviceClass === 'high' || !heavyEffects.includes(id);
