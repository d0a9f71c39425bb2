/** What an address needs before it can be saved, and how a pasted text fills it. */
import { type MallShippingAddress, mallIsValidChinaMobile } from '../../shop/domain/address';
import { parseMallSmartAddressText } from './address-text';
import { type ListAreas, type MallRegionSelection, resolveMallRegionFromHint } from './region';

export type Region = Pick<
  MallShippingAddress,
  'province' | 'provinceId' | 'city' | 'cityId' | 'area' | 'areaId'
>;

export const noRegion: Region = {
  province: '',
  provinceId: '0',
  city: '',
  cityId: '0',
  area: '',
  areaId: '0',
};

export const regionOf = ({ province, city, district }: MallRegionSelection): Region => ({
  province: province.areaName,
  provinceId: province.areaId,
  city: city.areaName,
  cityId: city.areaId,
  area: district.areaName,
  areaId: district.areaId,
});

/** As the fields have them. */
export interface AddressForm extends Region {
  readonly receiver: string;
  readonly mobile: string;
  readonly addr: string;
}

type Field = 'receiver' | 'mobile' | 'area' | 'addr';
export type AddressFault = 'missing' | 'invalid' | 'tooShort';

const FEWEST_LETTERS = 5;

/** What is wrong with each field; nothing when it can be saved. */
export function faultsIn(form: AddressForm): Partial<Record<Field, AddressFault>> {
  const faults: Partial<Record<Field, AddressFault>> = {};
  for (const field of ['receiver', 'mobile', 'area', 'addr'] as const)
    if (!form[field].trim()) faults[field] = 'missing';
  if (!faults.mobile && !mallIsValidChinaMobile(form.mobile.replace(/\s/g, ''))) faults.mobile = 'invalid';
  if (!faults.addr && form.addr.trim().length < FEWEST_LETTERS) faults.addr = 'tooShort';
  return faults;
}

export type Place = Region & Pick<AddressForm, 'addr'>;

/** What a pasted text says of the form. What lies where has to be looked up; null when the text says nothing of it. */
export function readPastedAddress(text: string, listAreas: ListAreas) {
  const { name, mobile, regionHint, detail } = parseMallSmartAddressText(text);
  return { receiver: name, mobile, place: findPlace(listAreas, regionHint, detail) };
}

async function findPlace(listAreas: ListAreas, regionHint?: string, detail?: string): Promise<Place | null> {
  const hint = regionHint ?? detail;
  if (!hint) return null;
  const ownDetail = regionHint ? (detail ?? '') : '';
  const region = await resolveMallRegionFromHint(listAreas, hint).catch(() => null);
  return region
    ? { ...regionOf(region.selection), addr: [region.remainder, ownDetail].filter(Boolean).join(' ') }
    : { ...noRegion, addr: ownDetail || hint };
}
