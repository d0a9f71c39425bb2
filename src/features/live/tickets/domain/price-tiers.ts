/** What an anchor can ask for a broadcast and for a month, and what is in force. */
import type { LiveTicketConfigDto, LiveTicketRoomSettingDto } from '@/core/network/api/live/live-ticket-dto';
import { amountOf, isSingle } from './live-ticket-option';

export interface LiveTicketPriceTierOption {
  readonly id: string;
  readonly label: string;
  /** In diamonds. */
  readonly amount: number;
  readonly sortOrder: number;
}

export const isOnSale = ({ status }: Pick<LiveTicketConfigDto, 'status'>): boolean => status === 1;

/** The service knows tiers by whole numbers from 1 on. */
const isTierId = (id: string): boolean => /^\d+$/.test(id) && !/^0+$/.test(id);

export function priceTiersOf(configs: readonly LiveTicketConfigDto[]): readonly LiveTicketPriceTierOption[] {
  return configs
    .filter((config) => isOnSale(config) && isSingle(config) && isTierId(config.id.trim()))
    .map((config) => ({
      id: config.id.trim(),
      label: config.priceName.trim() || config.description.trim(),
      amount: amountOf(config),
      sortOrder: config.sortOrder,
    }))
    .sort((a, b) => a.sortOrder - b.sortOrder);
}

type Setting = LiveTicketRoomSettingDto | null;

/** The tier that a room asks for now; null when it asks for none. Its price says more than its id. */
export function tierInForce(tiers: readonly LiveTicketPriceTierOption[], setting: Setting): string | null {
  if (setting?.ticketEnabled !== 1) return null;
  const price = amountOf(setting);
  const ofPrice = price > 0 ? tiers.find(({ amount }) => amount === price) : undefined;
  const found = ofPrice ?? tiers.find(({ id }) => id === setting.ticketConfigId.trim()) ?? tiers[0];
  return found?.id ?? null;
}

/** Where the monthly ticket in force stands among those that can be had. */
export function monthlyInForce(offers: readonly LiveTicketConfigDto[], setting: Setting): number {
  const wanted = setting?.monthlyTicketConfigId.trim();
  if (!setting || !wanted) return 0;
  const byId = offers.findIndex(({ id }) => id.trim() === wanted);
  if (byId >= 0) return byId;
  const { payAssetAmount, diamondPrice } = setting;
  const byPrice = offers.findIndex(
    (offer) =>
      offer.payAssetAmount === payAssetAmount || (payAssetAmount < 1 && offer.diamondPrice === diamondPrice),
  );
  return Math.max(0, byPrice);
}
