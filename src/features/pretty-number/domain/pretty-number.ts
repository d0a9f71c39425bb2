import { clock } from '@/core/async/clock';
import { pick } from '@/core/l10n/pick';
import type {
  PrettyNoAssetRes,
  PrettyNoMallItemRes,
  PrettyNoPricingItemRes,
} from '@/core/network/api/user/pretty-no-api';
import type { PrettyNoRenewConfig } from '@/core/network/api/user/pretty-no-renew-config';

const DAY = 86_400_000;
const ABOUT_TO_END = 2;
const WORN = 1;
const FIRST_TAKEN = 1;
const LAST_TAKEN = 4;

export const isWorn = ({ wearStatus }: PrettyNoAssetRes) => wearStatus === WORN;

/** A number that can be had. The mark of a sold one is also there for what isn't on sale. */
export const isFree = ({ bizStatus }: PrettyNoMallItemRes) => (bizStatus ?? 0) === 0;
export const isSold = ({ bizStatus, saleStatus }: PrettyNoMallItemRes) =>
  saleStatus === 0 || ((bizStatus ?? 0) >= FIRST_TAKEN && (bizStatus ?? 0) <= LAST_TAKEN);

export function packageNameOf({ packageCode }: Pick<PrettyNoPricingItemRes, 'packageCode'>): string {
  switch (packageCode?.toUpperCase()) {
    case 'MONTH':
      return pick('月卡', 'Monthly');
    case 'QUARTER':
      return pick('季卡', 'Quarterly');
    case 'HALF_YEAR':
      return pick('半年卡', 'Semi-Annual');
    case 'YEAR':
      return pick('年卡', 'Annual');
    default:
      return packageCode ?? '';
  }
}

/** What a package is shown with; what is paid is its `salePrice`. */
export const shownPriceOf = ({ originalPrice, salePrice }: PrettyNoPricingItemRes) =>
  originalPrice ?? salePrice ?? 0;

/** Somebody's own number, soon enough before it runs out. A gift isn't theirs to renew. */
export function canBeRenewed(
  { gift, expireTimeMillis, assetStatus }: PrettyNoAssetRes,
  config: PrettyNoRenewConfig | null | undefined,
): boolean {
  if (gift) return false;
  const { prettyNoRenewNoticeSwitch: isOn, prettyNoRenewNoticeAdvanceDays: days = 0 } = config ?? {};
  const isSoon = expireTimeMillis !== null && clock.now() > expireTimeMillis - days * DAY;
  return (isOn === true && isSoon) || (assetStatus ?? 0) >= ABOUT_TO_END;
}

type Numbers = readonly PrettyNoAssetRes[];

/** Those that were there keep their places, and new ones follow. */
export function inPlace(fresh: Numbers, before: Numbers): Numbers {
  const places = new Map(before.map(({ assetId }, at) => [assetId, at]));
  const placeOf = ({ assetId }: PrettyNoAssetRes) => places.get(assetId) ?? before.length;
  return fresh.toSorted((a, b) => placeOf(a) - placeOf(b));
}

/** In place, but the worn one leads. */
export function inKnownOrder(fresh: Numbers, before: Numbers): Numbers {
  if (before.length === 0) return fresh;
  return inPlace(fresh, before).toSorted((a, b) => Number(isWorn(b)) - Number(isWorn(a)));
}

export interface DigitsOption {
  readonly digits: number;
  readonly label: string;
}

const lengths: readonly (readonly [string, string])[] = [
  ['一位靓号', '1-digit'],
  ['二位靓号', '2-digit'],
  ['三位靓号', '3-digit'],
  ['四位靓号', '4-digit'],
  ['五位靓号', '5-digit'],
  ['六位靓号', '6-digit'],
  ['七位靓号', '7-digit'],
  ['八位靓号', '8-digit'],
];

/** By which lengths the store can be narrowed: as the service says, or all that there are. */
export function digitsOptionsOf(
  items: readonly { readonly code: string; readonly label: string }[],
): readonly DigitsOption[] {
  const options = new Map<number, DigitsOption>();
  for (const { code, label } of items) {
    const digits = /^\d+$/.test(code.trim()) ? Number(code) : 0;
    if (digits > 0 && label.trim() && !options.has(digits))
      options.set(digits, { digits, label: label.trim() });
  }
  if (options.size > 0) return [...options.values()].toSorted((a, b) => a.digits - b.digits);
  return lengths.map(([zh, en], at) => ({ digits: at + 1, label: pick(zh, en) }));
}
