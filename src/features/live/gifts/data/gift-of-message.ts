/** A gift as the room's messages tell it, with what the catalogue knows of it. */
import type { ImRoomGiftMessage } from '@/shared/im/live-room/im-room-gift-message';
import type { Gift } from '../domain/gift';
import { GiftCatalogRegistry } from '../domain/gift-catalog-registry';
import { type GiftEffect, GiftEffectResourceFormatResolver } from '../domain/gift-effect';
import { GiftLocalAsset } from '../domain/gift-local-asset';
import type { GiftSenderInfo } from '../domain/gift-sender-info';
import { alwaysShown, effectKindOf } from './gift-catalog-of';

const FILM = 1;

/**
 * Starts from the catalogue's gift and lays over it what the message says, so price, category and
 * the like stay the catalogue's. The known gift itself isn't changed.
 */
export function giftOfMessage(message: ImRoomGiftMessage, known: Gift | undefined): Gift {
  if (!known) return unknownGift(message);
  const film = filmOfMessage(message);
  const { effectTypes, giftIcon, giftName } = message;
  // A message without types keeps every effect of the catalogue. With [2], a gift that has effects
  // of types 1 and 2 keeps the second alone, and none may be left.
  const named = known.effects.filter(({ type }) => effectTypes.length === 0 || effectTypes.includes(type));
  // A film that the message names itself replaces all the others, whatever types it lists.
  const effects = film ? [film] : named;
  return {
    ...known,
    effects,
    effectKind: effectKindOf(effects),
    coverImageUrl: giftIcon?.trim() || known.coverImageUrl,
    name: giftName.trim() || known.name,
  };
}

/** One that the catalogue doesn't have, or not yet. */
function unknownGift(message: ImRoomGiftMessage): Gift {
  const [id, name] = [message.giftId.trim(), message.giftName.trim()];
  const code = GiftCatalogRegistry.codeForCategoryId(0);
  // Looked up by id first, then by name: id '4' gives assets/pag/live_gift/fashe_aixin.pag. The
  // empty text for none leads to null below.
  const own = message.effectTypes.includes(FILM)
    ? GiftLocalAsset.localFirstPagAssetPath({ giftId: id, giftName: name })
    : '';
  const film = filmOfMessage(message) ?? (own ? alwaysShown({ name, format: 'pag', assetPath: own }) : null);
  return {
    id,
    name,
    categoryId: 0,
    categoryCode: code,
    categoryName: code,
    price: 0,
    coverImageUrl: message.giftIcon?.trim() ?? '',
    effectFileUrl: '',
    effectKind: film ? FILM : 0,
    status: 1,
    growthValue: 1,
    growthMultiplier: 1,
    heatWeight: 1,
    requireFanClub: false,
    requiredFanClubLevel: 0,
    locked: false,
    lockedReason: 0,
    badgeType: '',
    tagText: '',
    tagColor: '',
    effects: film ? [film] : [],
  };
}

/**
 * Null for an empty or unusable address, on which both callers fall back to what they know
 * otherwise. The format may come out as 'unknown', which isPlayableFullscreenEffect turns down
 * later.
 */
function filmOfMessage({ effectResourceUrl, giftName }: ImRoomGiftMessage): GiftEffect | null {
  const resource = effectResourceUrl.trim();
  const isOwn = GiftEffectResourceFormatResolver.isAssetPath(resource);
  if (!isOwn && !isOnWeb(resource)) return null;
  return alwaysShown({
    name: giftName.trim(),
    format: GiftEffectResourceFormatResolver.fromResource(resource),
    ...(isOwn ? { assetPath: resource } : { resourceUrl: resource }),
  });
}

/** What a message says is one of the app's own films or is played from the web, never from the device. */
function isOnWeb(address: string): boolean {
  if (!address || !URL.canParse(address, 'https://a/')) return false;
  return /^https?:$/.test(new URL(address, 'https://a/').protocol);
}

/**
 * Blank texts become null rather than '', so that withNotice can fill them with ?? from the line
 * that is still running.
 */
export function senderOfMessage(message: ImRoomGiftMessage): GiftSenderInfo {
  const { fromUid, senderProfileId, senderName, senderAvatar, senderLevel, senderClubLevel } = message;
  return {
    id: senderProfileId?.trim() || fromUid,
    name: senderName.trim() || fromUid,
    avatar: senderAvatar?.trim() || null,
    userLevel: senderLevel,
    fanClubLevel: senderClubLevel,
    fanClubBadgeUrl: message.senderBadgeUrl?.trim() || null,
    fanClubThemeColor: message.senderBadgeThemeColor?.trim() || null,
  };
}
