/*
 * Turns the service's list of gift categories into the catalogue that the domain works with. Each
 * gift's row becomes a gift with a list of effects, and each effect of the film kind is settled as
 * either a file of the app's own or an address to load from. The gift's overall kind is then
 * derived from these effects. Older rows that list no usable effect get a single film made from
 * their svgaUrl.
 */
import type {
  GiftCategoryListResVo,
  GiftConfigResVo,
  GiftEffectConfigResVo,
} from '@/core/network/api/gift/gift-category-dto';
import type { Gift } from '../domain/gift';
import type { GiftCatalog } from '../domain/gift-catalog';
import { GiftCatalogRegistry } from '../domain/gift-catalog-registry';
import {
  type GiftEffect,
  GiftEffectResourceFormatResolver,
  isPlayableFullscreenEffect,
} from '../domain/gift-effect';
import { GiftLocalAsset } from '../domain/gift-local-asset';
import { readTriggerCondition } from './read-trigger-condition';

/**
 * These numbers are the service's effectType, and effectKindOf gives them back as the kind of the
 * whole gift.
 */
const FILM = 1;
const WITHOUT_FILE = 2;
const USUAL_SECONDS = 4;

/**
 * A tab without an id takes its place from before the sorting, so its id doesn't depend on
 * sortOrder. The gifts aren't sorted and follow the order of the list as it came.
 */
export function giftCatalogOf({ categories }: GiftCategoryListResVo): GiftCatalog {
  return {
    categories: categories
      .map(({ categoryId, categoryName, categoryCode, sortOrder }, at) => ({
        id: categoryId ?? at,
        name: categoryName,
        code: categoryCode,
        sortOrder,
      }))
      .sort((a, b) => a.sortOrder - b.sortOrder),
    gifts: categories.flatMap(({ gifts }) => gifts.map(giftOf)),
  };
}

function giftOf(row: GiftConfigResVo): Gift {
  // The fields taken out here get another name or shape below; the rest is passed on as it is.
  const { effectList, requiredLevel, coverImgUrl, svgaUrl, giftId, giftName, ...same } = row;
  // Other kinds are dropped, since nothing here knows how to show them.
  const listed = effectList.filter(({ effectType }) => effectType === FILM || effectType === WITHOUT_FILE);
  // The svgaUrl is used only if no listed effect is left. A row with just an effect of type 3 and
  // an svgaUrl thus still gets a film, and one without either gets no effects.
  const effects = listed.length > 0 || !svgaUrl ? listed.map((one) => effectOf(one, row)) : [onlyFilm(row)];
  const code = GiftCatalogRegistry.codeForCategoryId(row.categoryId);
  return {
    ...same,
    id: giftId,
    name: giftName,
    categoryCode: row.categoryCode || code,
    categoryName: row.categoryName || code,
    coverImageUrl: coverImgUrl,
    effectFileUrl: svgaUrl,
    effectKind: effectKindOf(effects),
    requiredFanClubLevel: requiredLevel,
    effects,
  };
}

/**
 * A playable film outranks an effect without a file, whatever their order. The latter counts only
 * with status 1, so a lone effect of type 2 with status 0 gives 0, which is no effect at all.
 */
export function effectKindOf(effects: readonly GiftEffect[]): number {
  if (effects.some(isPlayableFullscreenEffect)) return FILM;
  return effects.some(({ type, status }) => type === WITHOUT_FILE && status === 1) ? WITHOUT_FILE : 0;
}

/**
 * An effect without a file ignores its effectConfig, even if that names a film. A duration under
 * 1, such as 0, becomes 4 seconds.
 */
function effectOf(row: GiftEffectConfigResVo, { giftId, giftName }: GiftConfigResVo): GiftEffect {
  const { effectType, effectName, effectConfig, displayDuration, triggerCondition, sortOrder, status } = row;
  return {
    type: effectType,
    name: effectName || giftName,
    ...(effectType === FILM
      ? filmOf({ giftId, giftName, effectName, resource: effectConfig })
      : { format: 'unknown', assetPath: '', resourceUrl: '' }),
    duration: displayDuration < 1 ? USUAL_SECONDS : displayDuration,
    ...readTriggerCondition(triggerCondition),
    sortOrder,
    status,
  };
}

/**
 * At most one of the two places is filled by filmOf, and the other is the empty string.
 */
type Film = Pick<GiftEffect, 'format' | 'assetPath' | 'resourceUrl'>;

/** What can't be played as it is may be one that the app itself has. */
function filmOf(
  named: Parameters<typeof GiftLocalAsset.localFirstPagAssetPath>[0] & { resource: string },
): Film {
  const { resource } = named;
  const format = GiftEffectResourceFormatResolver.fromResource(resource);
  // The app's own films are searched only when the format can't be told from the resource, so a
  // playable resource is never replaced. With no resource and the name 花束, for example, the film
  // comes from the app.
  const assetPath = format === 'unknown' ? GiftLocalAsset.localFirstPagAssetPath(named) : '';
  if (assetPath) return { format: 'pag', assetPath, resourceUrl: '' };
  const isOwn = format !== 'unknown' && GiftEffectResourceFormatResolver.isAssetPath(resource);
  return isOwn
    ? { format, assetPath: resource, resourceUrl: '' }
    : { format, assetPath: '', resourceUrl: resource };
}

/** For gifts of before there was a list of effects. */
function onlyFilm({ giftName, svgaUrl }: GiftConfigResVo): GiftEffect {
  // An address whose format can't be told is taken for a pag film.
  const format = GiftEffectResourceFormatResolver.fromResource(svgaUrl);
  return alwaysShown({ name: giftName, resourceUrl: svgaUrl, format: format === 'unknown' ? 'pag' : format });
}

/** A film for however many. */
export const alwaysShown = (film: Pick<GiftEffect, 'name' | 'format'> & Partial<Film>): GiftEffect => ({
  type: FILM,
  assetPath: '',
  resourceUrl: '',
  ...film,
  duration: USUAL_SECONDS,
  minQuantity: 1,
  maxQuantity: 0,
  sortOrder: 0,
  status: 1,
});
