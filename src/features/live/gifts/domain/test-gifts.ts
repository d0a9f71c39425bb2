/** Gifts and givers for tests. */
import type { Gift } from './gift';
import type { GiftEffect } from './gift-effect';
import type { GiftSenderInfo } from './gift-sender-info';

/**
 * Builds complete gifts, senders and a film with plain values, of which a test overrides those it
 * is about. The film fits every quantity from 1 on, since its upper limit of 0 means none.
 */
export const testFilm: GiftEffect = {
  type: 1,
  name: '',
  assetPath: '',
  resourceUrl: 'http://files/a.mp4',
  format: 'vap',
  duration: 4,
  minQuantity: 1,
  maxQuantity: 0,
  sortOrder: 0,
  status: 1,
};

/**
 * Can be sent as it stands: in use, not locked and with a price of at least 1. `more` comes last,
 * so it wins.
 */
export const testGift = (id: string, more: Partial<Gift> = {}): Gift => ({
  id,
  categoryId: 0,
  categoryCode: 'hot',
  categoryName: 'hot',
  name: `gift ${id}`,
  price: 10,
  coverImageUrl: `http://files/${id}.webp`,
  effectFileUrl: '',
  effectKind: 0,
  status: 1,
  growthValue: 10,
  growthMultiplier: 1,
  heatWeight: 1,
  requireFanClub: false,
  requiredFanClubLevel: 0,
  locked: false,
  lockedReason: 0,
  badgeType: '',
  tagText: '',
  tagColor: '',
  effects: [],
  ...more,
});

/**
 * The name equals the id, and everything optional is null.
 */
export const testSender = (id: string, more: Partial<GiftSenderInfo> = {}): GiftSenderInfo => ({
  id,
  name: id,
  avatar: null,
  userLevel: null,
  fanClubLevel: null,
  fanClubBadgeUrl: null,
  fanClubThemeColor: null,
  ...more,
});
