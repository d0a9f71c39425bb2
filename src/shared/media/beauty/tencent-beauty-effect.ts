/*
 * Turns an effect id and a strength into the name, value and file that the engine is given. Ids
 * beginning with `filter` share the one name `lut` and differ by their table, while the others
 * each look up a name and need no file.
 */
import type { LiveBeautyEffectId } from '../live/live-beauty-effect-id';

/** What the engine calls an effect, with the file that it needs. */
export interface TencentBeautyEffect {
  readonly name: string;
  readonly value: number;
  readonly resourcePath: string | null;
}

/** The engine's own folder, below the application's. */
export const resourceFolder = 'xmagic';
const tableFolder = `${resourceFolder}/light_material/lut`;

type Filter = Extract<LiveBeautyEffectId, `filter${string}`>;

/**
 * The key type leaves the filters out, so a new id that is no filter doesn't compile until it is
 * named here.
 */
const names: Readonly<Record<Exclude<LiveBeautyEffectId, Filter>, string>> = {
  whiten: 'beauty.lutFoundationAlpha',
  beautyBlack: 'beauty.lutBlackAlpha1',
  smooth: 'smooth.smooth',
  rosy: 'smooth.rosy',
  contrast: 'beauty.imageContrastAlpha',
  saturation: 'smooth.saturation',
  clarity: 'beauty.lutClearAlpha',
  sharpen: 'smooth.sharpen',
  brightness: 'beauty.imageBrightness',
  denoise: 'postEffect.denoise',
  warmth: 'beauty.imageWarmth',
  tint: 'beauty.imageTint',
  enlargeEye: 'basicV7.enlargeEye',
  natureFace: 'basicV7.natureFace',
  goddessFace: 'basicV7.godnessFace',
  maleFace: 'basicV7.maleGodFace',
  thinFace: 'basicV7.thinFace',
  chin: 'basicV7.chin',
  forehead: 'basicV7.forehead',
  thinNose: 'basicV7.thinNose',
  nosePosition: 'basicV7.noseHeight',
  basicFace: 'liquefaction.basic3',
  mouthSize: 'basicV7.mouthSize',
};

/** The lookup table of a filter: `filterBaixi` has `baixi_lf.png`. */
export function tencentBeautyEffect(id: LiveBeautyEffectId, value: number): TencentBeautyEffect {
  if (!isFilterId(id)) return { name: names[id], value, resourcePath: null };
  // The given value is dropped for 0; without this line the id would ask for `none_lf.png`.
  if (id === 'filterNone') return { name: 'lut', value: 0, resourcePath: null };
  const table = `${id.slice('filter'.length).toLowerCase()}_lf.png`;
  return { name: 'lut', value, resourcePath: `${tableFolder}/${table}` };
}

/**
 * The type predicate is what lets `names[id]` compile: past that check the id can't be a filter.
 */
const isFilterId = (id: LiveBeautyEffectId): id is Filter => id.startsWith('filter');
