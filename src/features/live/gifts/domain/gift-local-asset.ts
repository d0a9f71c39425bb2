/** What the app itself has for gifts whose files the service doesn't name, or that haven't come yet. */
import { GiftEffectResourceFormatResolver } from './gift-effect';

interface Named {
  readonly giftId: string;
  readonly giftName: string;
  readonly resource?: string;
  readonly effectName?: string;
}

const films = [
  { file: 'bixin_tutu', id: '3', words: ['比心兔兔', 'bixin'] },
  { file: 'fashe_aixin', id: '4', words: ['发射爱心', 'aixin'] },
  { file: 'huashu', id: '5', words: ['花束', 'huashu'] },
  { file: 'zhihe', id: '6', words: ['纸鹤', 'zhihe'] },
];

export const GiftLocalAsset = {
  /** The film that the app has for a gift, by its id or else by a name; empty for none. */
  localFirstPagAssetPath({ giftId, giftName, resource = '', effectName = '' }: Named): string {
    const names = [giftName, effectName, resource].map((name) => name.trim().toLowerCase());
    const film =
      films.find(({ id }) => id === giftId.trim()) ??
      names
        .map((name) => films.find(({ words }) => words.some((word) => name.includes(word))))
        .find((film) => film !== undefined);
    if (film) return `assets/pag/live_gift/${film.file}.pag`;
    return GiftEffectResourceFormatResolver.isAssetPath(resource) ? resource.trim() : '';
  },
};
