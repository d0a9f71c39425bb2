import { jsonAsMapList, jsonParseIntOrNull } from '@/core/json/json-readers';

export interface VodQualityOption {
  /** As the player counts them; -1 lets it choose. */
  readonly index: number;
  readonly width: number;
  readonly height: number;
  /** In bit/s. */
  readonly bitrate: number;
  readonly label: string;
}

export const AUTOMATIC = -1;
export const automaticQuality: VodQualityOption = {
  index: AUTOMATIC,
  width: 0,
  height: 0,
  bitrate: 0,
  label: 'AUTO',
};

/** The player's list in whatever types it comes, each size once, the automatic one first. */
export function readQualities(bitrates: unknown): readonly VodQualityOption[] {
  const read = jsonAsMapList(bitrates).map((entry) => {
    const [index, width, height, bitrate] = ['index', 'width', 'height', 'bitrate'].map(
      (key) => jsonParseIntOrNull(entry[key]) ?? (key === 'index' ? AUTOMATIC : 0),
    ) as [number, number, number, number];
    return { index, width, height, bitrate, label: qualityLabel(width, height, bitrate) };
  });
  const byIndex = new Map(read.filter(({ index }) => index >= 0).map((option) => [option.index, option]));
  return [automaticQuality, ...byIndex.values()];
}

const sizes = [
  [2159, '4K'],
  [1079, '1080P'],
  [719, '720P'],
  [539, '540P'],
  [479, '480P'],
] as const;

/** A film is called by its short side, whichever way it stands. */
export function qualityLabel(width: number, height: number, bitrate: number): string {
  const short = width < 1 || (height > 0 && height < width) ? height : width;
  const size = sizes.find(([above]) => short > above);
  if (size) return size[1];
  if (short > 0) return `${short}P`;
  return bitrate < 1 ? 'HD' : `${Math.round(bitrate / 1000)}K`;
}
