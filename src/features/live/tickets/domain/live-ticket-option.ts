import type { LiveTicketConfigDto } from '@/core/network/api/live/live-ticket-dto';

/** One ticket that a viewer can buy. */
export type LiveTicketOption = Pick<
  LiveTicketConfigDto,
  'ticketTypeCode' | 'ticketTypeName' | 'payAssetCode' | 'payAssetAmount' | 'diamondPrice'
> & { readonly configId: string };

type Priced = Pick<LiveTicketConfigDto, 'payAssetAmount' | 'diamondPrice'>;

const isOfType = (type: string) => (ticket: Pick<LiveTicketOption, 'ticketTypeCode'>) =>
  ticket.ticketTypeCode.trim().toUpperCase() === type;
export const isMonthly = isOfType('MONTHLY');
export const isSingle = isOfType('SINGLE');

/** What a ticket costs, in whatever it is paid with. */
export const amountOf = ({ payAssetAmount, diamondPrice }: Priced): number =>
  payAssetAmount >= 1 ? payAssetAmount : diamondPrice;

/** Null for a ticket that is paid in diamonds. */
export function otherAssetOf({ payAssetCode }: LiveTicketOption): string | null {
  const code = payAssetCode.trim();
  return code && code.toUpperCase() !== 'DIAMOND' ? code : null;
}

/** What a room offers: the ticket for this broadcast first, then the monthly pass. None without the former. */
export function offersOf(configs: readonly LiveTicketConfigDto[]): readonly LiveTicketOption[] {
  const options = configs
    .filter(({ id, ticketTypeCode }) => id.trim() && ticketTypeCode.trim())
    .map(({ id, ...config }) => ({ ...config, configId: id.trim() }));
  const single = options.find(isSingle);
  const monthly = options.find(isMonthly);
  return single ? [single, ...(monthly ? [monthly] : [])] : [];
}

/** Whether an offer is still made as the viewer saw it, at the same price. */
export const isStillOffered = (seen: LiveTicketOption, offers: readonly LiveTicketOption[]): boolean =>
  offers.some(
    (now) =>
      now.configId === seen.configId &&
      amountOf(now) === amountOf(seen) &&
      otherAssetOf(now) === otherAssetOf(seen),
  );
