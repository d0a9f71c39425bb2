/** What is shown when so many of a gift are sent. */
export interface GiftEffect {
  /** 1 for a film over the whole screen, 2 for one without a file. */
  readonly type: number;
  readonly name: string;
  /** One of these two says where the film is: in the app, or on the web. Empty otherwise. */
  readonly assetPath: string;
  readonly resourceUrl: string;
  readonly format: GiftEffectResourceFormat;
  /** In seconds. */
  readonly duration: number;
  readonly minQuantity: number;
  /** Below 1 for no upper bound. */
  readonly maxQuantity: number;
  /** The lowest wins. */
  readonly sortOrder: number;
  /** 1 for one that is in use. */
  readonly status: number;
}

export type GiftEffectResourceFormat = 'unknown' | 'pag' | 'vap';

export function isPlayableFullscreenEffect(effect: GiftEffect): boolean {
  const hasFilm = effect.format !== 'unknown' && Boolean(effect.assetPath || effect.resourceUrl);
  return effect.type === 1 && effect.status === 1 && hasFilm;
}

const ENDINGS = { vap: '.mp4', pag: '.pag' } as const;

export const GiftEffectResourceFormatResolver = {
  /** By a word for the format inside the text, or by the ending of the file that it names. */
  fromResource(resource: string): GiftEffectResourceFormat {
    const text = resource.trim().toLowerCase();
    const path = URL.canParse(text, 'https://a/') ? new URL(text, 'https://a/').pathname : text;
    const formats = ['vap', 'pag'] as const;
    return formats.find((format) => isMarked(text, format) || path.endsWith(ENDINGS[format])) ?? 'unknown';
  },

  /** Whether the app itself has the file. */
  isAssetPath: (path: string): boolean => path.trim().startsWith('assets/'),
};

function isMarked(text: string, format: string): boolean {
  if (text.startsWith(`${format}:`)) return true;
  const joints = [`=${format}`, `":"${format}"`, `':'${format}'`];
  return joints.some((joint) => text.includes(`format${joint}`) || text.includes(`type${joint}`));
}
