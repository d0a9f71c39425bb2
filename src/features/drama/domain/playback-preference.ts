import { isJsonObject } from '@/core/json/json-object';
import { int, intOrNull, type RecordOf, record } from '@/core/json/record';
import { AUTOMATIC, type VodQualityOption } from '@/shared/media/vod/vod-quality-option';

/** The size that a viewer wants a drama in: the picture's short side in pixels, or whatever the line carries. */
export type DramaPlaybackQualityPreference =
  { readonly mode: 'auto' } | { readonly mode: 'fixed'; readonly preferredResolution: number };

const automatic: DramaPlaybackQualityPreference = { mode: 'auto' };

export const DramaPlaybackPreference = record({
  qualityPreference: (value): DramaPlaybackQualityPreference => {
    const { mode, preferredResolution } = isJsonObject(value) ? value : {};
    const short = intOrNull(preferredResolution) ?? 0;
    return mode === 'fixed' && short > 0 ? { mode, preferredResolution: short } : automatic;
  },
  updatedAtMs: int,
});
export type DramaPlaybackPreference = RecordOf<typeof DramaPlaybackPreference>;

const shortSideOf = ({ width, height }: VodQualityOption): number =>
  Math.min(...[width, height].filter((side) => side > 0));

/** What the choice of an option says of the viewer's wish: other episodes count their options in their own way. */
export function preferenceOf(
  options: readonly VodQualityOption[],
  index: number,
): DramaPlaybackQualityPreference {
  const option = options.find((one) => one.index === index && index !== AUTOMATIC);
  const short = option ? shortSideOf(option) : Number.POSITIVE_INFINITY;
  return Number.isFinite(short) ? { mode: 'fixed', preferredResolution: short } : automatic;
}

/** The option that fits the wish best, which is the automatic one where no other does. */
export function qualityIndexFor(
  wish: DramaPlaybackQualityPreference,
  options: readonly VodQualityOption[],
): number {
  if (wish.mode === 'auto') return AUTOMATIC;
  const fitting = options.find(
    (option) => option.index !== AUTOMATIC && shortSideOf(option) === wish.preferredResolution,
  );
  return fitting?.index ?? AUTOMATIC;
}
