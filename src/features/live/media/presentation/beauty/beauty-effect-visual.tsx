/*
 * Shows one beauty item as a small picture. Filters share one sample photo with a colour laid over
 * it; the rest get a white icon. Both tables are looked up by effect id and may lack an entry,
 * which leads to a plainer picture instead of an error.
 */
import { isFilter, type LiveBeautyEffectId } from '@/shared/media/live/live-beauty-effect-id';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import styles from './live-tencent-beauty-panel.module.css';

/**
 * Partial, so the compiler asks for no icon when an id is added: one left out here shows
 * `beautyParamNone`.
 */
const icons: Readonly<Partial<Record<LiveBeautyEffectId, string>>> = {
  whiten: AppSvgIcon.beautyParamWhiten,
  beautyBlack: AppSvgIcon.beautyParamBlack,
  smooth: AppSvgIcon.beautyParamSmooth,
  rosy: AppSvgIcon.beautyParamRosy,
  contrast: AppSvgIcon.beautyParamContrast,
  saturation: AppSvgIcon.beautyParamSaturation,
  clarity: AppSvgIcon.beautyParamClarity,
  sharpen: AppSvgIcon.beautyParamSharpen,
  brightness: AppSvgIcon.beautyParamBrightness,
  denoise: AppSvgIcon.beautyParamDenoise,
  warmth: AppSvgIcon.beautyParamWarmth,
  tint: AppSvgIcon.beautyParamTint,
  enlargeEye: AppSvgIcon.beautyParamEnlargeEye,
  natureFace: AppSvgIcon.beautyParamNatureFace,
  goddessFace: AppSvgIcon.beautyParamGoddessFace,
  maleFace: AppSvgIcon.beautyParamMaleFace,
  thinFace: AppSvgIcon.beautyParamThinFace,
  chin: AppSvgIcon.beautyParamChin,
  forehead: AppSvgIcon.beautyParamForehead,
  thinNose: AppSvgIcon.beautyParamThinNose,
  nosePosition: AppSvgIcon.beautyParamNosePosition,
  basicFace: AppSvgIcon.beautyParamBasicFace,
  mouthSize: AppSvgIcon.beautyParamMouthSize,
};

/** A colour over the photo of a filter, and how it is laid there. */
const tints: Readonly<Partial<Record<LiveBeautyEffectId, readonly [string, 'screen' | 'soft-light']>>> = {
  filterBaixi: ['#fff4e844', 'screen'],
  filterMoren: ['#ffd1a352', 'soft-light'],
  filterDongjing: ['#2b6cff55', 'soft-light'],
  filterXindong: ['#ff5c9e66', 'soft-light'],
  filterZiran: ['#27b27e36', 'soft-light'],
};

export function BeautyEffectVisual({ id }: { readonly id: LiveBeautyEffectId }) {
  // `filterNone` has neither a tint nor an icon of its own, so it goes this way and ends at
  // `beautyParamNone`.
  if (!isFilter(id) || id === 'filterNone')
    return <MvSvg icon={icons[id] ?? AppSvgIcon.beautyParamNone} size={30} color="#fff" />;
  // A filter without a tint yields two undefined values, which React leaves out of the style, so
  // the bare photo shows. In a tint such as `#ffd1a352` the last two digits are the opacity: hex
  // 52 is 82 of 255, about 32 %.
  const [background, mixBlendMode] = tints[id] ?? [];
  return (
    <span
      className={styles.photo}
      style={{ backgroundImage: `url("${AppLocalImageEnum.beautyPreviewFilter}")` }}
    >
      <span style={{ background, mixBlendMode }} />
    </span>
  );
}
