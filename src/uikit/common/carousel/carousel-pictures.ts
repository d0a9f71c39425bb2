import type {
  MvImagePreviewHeroTransition,
  MvImagePreviewItem,
} from '../image-preview/mv-image-preview-item';

export interface MvCarouselImageSource {
  readonly type: 'network' | 'local';
  /** Of a picture from the network. */
  readonly url?: string | undefined;
  /** The file of a picture that comes with the app. */
  readonly asset?: string | undefined;
}

export const MvCarouselImageSource = {
  network: (url?: string): MvCarouselImageSource => ({ type: 'network', url }),
};

/** A carousel of up to this many pages has all of its pictures fetched at once. */
const FEW = 8;

/** A name for each page that stays with its picture, also when the same picture comes twice. */
export function pageKeys(sources: readonly MvCarouselImageSource[]): string[] {
  const seen = new Map<string, number>();
  return sources.map((source, index) => {
    const name = `${source.type}-${source.url ?? source.asset ?? index}`;
    const before = seen.get(name) ?? 0;
    seen.set(name, before + 1);
    return before > 0 ? `${name}-${before}` : name;
  });
}

/** Whose pictures to fetch before somebody turns to them. `isNew`: this carousel hasn't been shown like that before. */
export function pagesToWarm(count: number, shown: number, isNew: boolean): number[] {
  const all = Array.from({ length: count }, (_, index) => index);
  return isNew && count <= FEW ? all : all.slice(Math.max(0, shown - 1), shown + 2);
}

export function isVideoAddress(address: string): boolean {
  const path = URL.canParse(address, 'https://relative')
    ? new URL(address, 'https://relative').pathname
    : address;
  return /\.(mp4|mov|m4v|webm|m3u8|avi)$/i.test(path);
}

/** Every picture of a carousel for the gallery, from the one at `index` on. */
export function galleryAt(
  index: number,
  sources: readonly MvCarouselImageSource[],
  heroTagBuilder: (url: string, index: number) => string,
  isVideoItem: (index: number) => boolean,
) {
  const shown = sources.flatMap(({ url = '' }, at) => (isVideoItem(at) ? [] : [{ url, at }]));
  return {
    images: shown.map(({ url }): MvImagePreviewItem => ({ sourceType: 'network', url })),
    heroTags: shown.map(({ url, at }) => heroTagBuilder(url, at)),
    heroTransitions: shown.map(
      (): MvImagePreviewHeroTransition => ({ shape: 'roundedRectangle', borderRadius: 0, fit: 'cover' }),
    ),
    initialIndex: shown.filter(({ at }) => at < index).length,
  };
}
