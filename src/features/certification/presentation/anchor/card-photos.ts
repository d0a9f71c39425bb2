import { Controller, provideController } from '@/core/state/provider';
import type { LocalFile } from '@/shared/files/local-file';

export interface CardPhotos {
  readonly portrait: LocalFile | null;
  readonly emblem: LocalFile | null;
}

class CardPhotosController extends Controller<CardPhotos> {
  protected override build(): CardPhotos {
    return { portrait: null, emblem: null };
  }

  take(side: keyof CardPhotos, photo: LocalFile): void {
    this.update((photos) => ({ ...photos, [side]: photo }));
  }
}

/** The photos of an applicant's card are there again on the next visit to the form. Another account never sees them. */
export const cardPhotosProvider = provideController('cardPhotosProvider', () => new CardPhotosController(), {
  keep: 'account',
});
