import { Controller, provideController } from '@/core/state/provider';
import type { GiftChoice } from '../../domain/gift-selection';

/** Which tab and gift the viewer has chosen. The next sheet begins with them, in whatever room. */
export class GiftChoosing extends Controller<GiftChoice> {
  protected override build(): GiftChoice {
    return { categoryId: 0, giftId: null, isOpen: true };
  }

  /** A sheet opens: what was chosen may not be there any more. */
  begin(): void {
    this.state = { ...this.state, isOpen: true };
  }

  chooseCategory(categoryId: number): void {
    if (categoryId !== this.state.categoryId) this.state = { categoryId, giftId: null, isOpen: false };
  }

  chooseGift(giftId: string): void {
    this.state = { ...this.state, giftId, isOpen: false };
  }
}

export const giftChoiceProvider = provideController('giftChoice', () => new GiftChoosing(), { keep: 'app' });
